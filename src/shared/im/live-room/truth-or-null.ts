import { flagOrNull } from '@/core/json/record';

/** For an envelope's truth values, which may be said in words too. */
export function truthOrNull(value: unknown): boolean | null {
  const word = typeof value === 'string' ? value.trim().toLowerCase() : null;
  if (word === 'yes') return true;
  return word === 'no' ? false : flagOrNull(value);
}
