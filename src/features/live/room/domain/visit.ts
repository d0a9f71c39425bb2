/** One stay in one live room, from the entry to the leave. A page is only where it is shown. */
export interface Visit {
  readonly id: string;
  readonly role: VisitRole;
  /** The id of a room is its anchor's id. */
  readonly roomId: string;
  /** Aborted when the visit is over: for work that is no provider's. */
  readonly signal: AbortSignal;
}

export type VisitRole = 'anchor' | 'audience';
