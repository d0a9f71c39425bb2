/**
 * The header with a call's own number. A browser sends a POST again by itself when a kept connection breaks; the service
 * answers a number that it knows from its memory.
 */
export const CALL_NUMBER = 'Idempotency-Key';

/** For a call that somebody makes again, not knowing what became of it: with the same number it is the same call. */
export interface MadeAgain {
  readonly callNumber?: string;
}
