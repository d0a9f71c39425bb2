/** How an operation of the live media ended. */
export interface LiveMediaResult {
  readonly success: boolean;
  /** For the user; none when a newer request has taken over. */
  readonly message: string | null;
  /** Of a pull that was started: which session it is, and the id of the view that it runs in. */
  readonly sessionId?: number;
  readonly playerHandle?: number | null;
}

export const succeeded: LiveMediaResult = { success: true, message: null };
/** A newer request has taken over, or there is nothing to say. */
export const superseded: LiveMediaResult = { success: false, message: null };
export const failed = (message: string): LiveMediaResult => ({ success: false, message });
