export type NavigationStatus =
  | 'success'
  /** Nothing could carry it out, or carrying it out failed. */
  | 'unsupported'
  | 'appNotInstalled'
  | 'networkError'
  | 'timeout';

/** What has become of a command. */
export interface CommandOutcome {
  readonly status: NavigationStatus;
  readonly error?: unknown;
  /** The location that has been opened. */
  readonly resolvedRoute?: string;
}

/** What has become of a navigation. */
export interface NavigationResult extends CommandOutcome {
  readonly traceId: string;
  /** Milliseconds. */
  readonly duration: number;
  /** Who had the last word. */
  readonly handlerName?: string;
}
