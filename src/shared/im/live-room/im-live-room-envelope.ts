import type { ImLiveRoomEventEnvelope, ImLiveRuntimeDirtyEnvelope } from './im-live-room-event-envelope';
import type { ImLiveRoomMessageEnvelope } from './im-live-room-message-envelope';

/** What every envelope says, whatever is in it. */
export interface ImLiveRoomEnvelopeFrame {
  readonly roomId: string;
  /** By which a repeat is known. */
  readonly dedupeKey: string;
  /** In milliseconds since the epoch; 0 when it isn't said. */
  readonly sentAt: number;
}

/** Everything but talk that the service tells the people of a room. `type` tells one from another. */
export type ImLiveRoomEnvelope =
  ImLiveRoomMessageEnvelope | ImLiveRoomEventEnvelope | ImLiveRuntimeDirtyEnvelope;

/** Whether an envelope has a version, of which only a newer one counts. */
export const isVersionedEvent = (envelope: ImLiveRoomEnvelope): envelope is ImLiveRoomEventEnvelope =>
  envelope.kind === 'event' && envelope.type !== 'LIVE_RUNTIME_DIRTY';
