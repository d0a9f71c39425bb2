import { channel, method } from '../channel';
import { nothing, number, oneOf, record } from '../shapes';

export interface PagPlayRequest {
  readonly viewId: number;
  /** A file of the application, an address, or the file itself as Base64. */
  readonly type: 'asset' | 'network' | 'bytes';
  readonly value: string;
}

/**
 * Players of drawn animations, the second format of effects. As with films (`morvane.vap/player`) the page has an
 * element for each player, with the player's id in `data-host-view`, and touches pass.
 *
 * - `create` answers the id of a new player.
 * - `play` answers once the animation is accepted; it is played once, and `playback` tells how that ended.
 * - `dispose` answers when the player and its view are gone.
 */
export const pagPlayerChannel = channel(
  'morvane.pag/player',
  {
    create: method<void, number>(number),
    play: method<PagPlayRequest, void>(nothing),
    dispose: method<{ viewId: number }, void>(nothing),
  },
  {
    playback: record<{ viewId: number; type: 'end' | 'cancel' }>({
      viewId: number,
      type: oneOf('end', 'cancel'),
    }),
  },
);
