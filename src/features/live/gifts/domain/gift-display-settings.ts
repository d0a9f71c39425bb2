/** What users see and hear of gifts in live rooms, as viewers and, apart from that, as anchors. */
import { type RecordOf, record } from '@/core/json/record';

const isTrue = (value: unknown) => value === true;
const playback = {
  /** The picture of films, whose sound goes on. */
  disableEffects: isTrue,
  disableSound: isTrue,
  disableBubbles: isTrue,
  disableMemberEnterEffects: isTrue,
};

export const LiveAnchorGiftPlaybackSettings = record(playback);
export type LiveAnchorGiftPlaybackSettings = RecordOf<typeof LiveAnchorGiftPlaybackSettings>;

export const LiveAudienceGiftDisplaySettings = record({
  ...playback,
  /** Whether the room goes on in the small window when the app is left. */
  autoMiniPlayerOnBackground: (value) => value !== false,
});
export type LiveAudienceGiftDisplaySettings = RecordOf<typeof LiveAudienceGiftDisplaySettings>;
