import { channel, method } from '../channel';
import { nothing, number, oneOf, orNull, record, text } from '../shapes';

const playbackEvent = record<{
  viewId: number;
  type: VapPlaybackEventType;
  /** Of a failure. */
  code: number | null;
  message: string | null;
}>({
  viewId: number,
  type: oneOf('configReady', 'started', 'frame', 'complete', 'stopped', 'destroyed', 'failed'),
  code: orNull(number),
  message: orNull(text),
});

export type VapPlaybackEventType =
  'configReady' | 'started' | 'frame' | 'complete' | 'stopped' | 'destroyed' | 'failed';

export interface VapPlayRequest {
  readonly viewId: number;
  /** A file of the application, one of `morvane/files`, or an address. */
  readonly type: 'asset' | 'file' | 'network';
  readonly value: string;
  readonly contentMode: 'scaleToFill';
  readonly loop: boolean;
  readonly mute: boolean;
  /** `mv_hide_visual` is `1` where only the sound is wanted from the start. */
  readonly options: Readonly<Record<string, string>>;
}

/**
 * Players of videos that are transparent: a film of twice the width, with the picture over black in its left half, and
 * in its right one how opaque each point is, from black to white.
 *
 * The page has an element for each player, with the player's id in `data-host-view`. The host shows the film exactly
 * there, with what lies beneath shining through, and lets every touch pass.
 *
 * A host that can't put a film between two parts of one page, a gift's between a room's picture and its chat, leaves this
 * channel out. The page then paints the films itself.
 *
 * - `create` answers the id of a new player.
 * - `play` answers once the film is accepted; what comes of it is told by `playback`.
 * - `dispose` answers when the player and its view are gone and nobody reads the film any more.
 */
export const vapPlayerChannel = channel(
  'morvane.vap/player',
  {
    create: method<void, number>(number),
    play: method<VapPlayRequest, void>(nothing),
    setMute: method<{ viewId: number; mute: boolean }, void>(nothing),
    dispose: method<{ viewId: number }, void>(nothing),
  },
  { playback: playbackEvent },
);
