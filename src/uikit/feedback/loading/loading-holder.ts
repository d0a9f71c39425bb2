/** One who waits, and keeps the others waiting. */
export interface LoadingToken {
  /** Only what this one holds; a second call does nothing. */
  hide(): void;
}

/**
 * Counts who is loading something, so that one who has finished never hides what another still waits for. `changed`
 * hears of the first who comes and the last who goes.
 */
export class LoadingHolder {
  private readonly tokens = new Set<LoadingToken>();

  constructor(private readonly changed: (isLoading: boolean) => unknown) {}

  show(): LoadingToken {
    const token = {
      hide: () => {
        if (this.tokens.delete(token) && this.tokens.size === 0) this.changed(false);
      },
    };
    this.tokens.add(token);
    if (this.tokens.size === 1) this.changed(true);
    return token;
  }
}
