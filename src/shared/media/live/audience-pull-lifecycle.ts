/** `recovering` asks the room to start again from the edge; `terminated` comes once in a session. */
export type AudiencePullLifecycle = 'playing' | 'recovering' | 'terminated';
export type AudiencePullLifecycleCallback = (state: AudiencePullLifecycle, code: number | null) => void;

/** Tells the room how its pull is doing, each news once, and never in the middle of the player's own work. */
export class AudiencePullNews {
  callback: AudiencePullLifecycleCallback | null = null;
  terminatedCallback: ((code: number | null) => void) | null = null;
  private last: AudiencePullLifecycle | null = null;
  private sessions = 0;

  /** Another session: whatever comes of it is new. Answers its number. */
  begin(): number {
    this.last = null;
    return ++this.sessions;
  }

  tell(state: AudiencePullLifecycle, code: number | null): void {
    if (state === this.last) return;
    this.last = state;
    queueMicrotask(() => {
      this.callback?.(state, code);
      if (state === 'terminated') this.terminatedCallback?.(code);
    });
  }
}
