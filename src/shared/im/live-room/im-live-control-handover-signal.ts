/**
 * One device of an anchor tells another that a broadcast changes hands. Only `pushReady` and `revoked` are ever sent; the
 * acknowledgements are known when they come.
 */
export interface ImLiveControlHandoverSignal {
  readonly kind: 'pushReady' | 'pushReadyAck' | 'revoked' | 'ack';
  readonly roomId: string;
  readonly liveRecordId: string;
  /** Tells one handover from another. */
  readonly eventId: string;
  /** Of the side that sends. */
  readonly sourceControlTokenId: string;
  readonly targetControlTokenId: string;
}
