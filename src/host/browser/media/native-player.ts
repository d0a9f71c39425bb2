/*
 * Drives one `LivePlayer` by calls that answer with a number, and sends what it reports to the
 * device as 'onPlayerListener' messages. An answer of -2 means that the address or the view was no
 * good. Events come back through `hear`, which gives them the listener's names, and `tell`, which
 * adds the identifier. A switch of the device can cut the stream from construction until `end`.
 */
import { liveCloudPlayerChannel } from '../../channels/live-cloud-player';
import type { StandInDevice } from '../stand-in';
import { LivePlayer } from './live-player';
import { showInView } from './native-view';
import { relayAddress } from './relay-address';
import type { StreamEvent } from './stream-player';

/** The codes that an "onError" tells. Only the first is worth another try. */
const errorCodes = { lost: -12, refused: -5, withdrawn: -3 } as const;
const stateEvents = {
  connected: 'onConnected',
  loading: 'onVideoLoading',
  playing: 'onVideoPlaying',
} as const;

/** A player as the live SDK has them, with its answers and events. */
export class NativePlayer {
  private readonly player = new LivePlayer((event) => this.hear(event));
  private readonly stopListening: () => void;

  constructor(
    private readonly identifier: string,
    private readonly device: StandInDevice,
  ) {
    const cut = (isCut: boolean) => this.player.cut(isCut);
    this.stopListening = device.switches.listen('media.is-cut', false, cut);
    // Read once as well, so that a player made during a cut begins cut and doesn't wait for the
    // next change.
    if (device.switches.get('media.is-cut', false)) cut(true);
    const { element } = this.player;
    element.onenterpictureinpicture = () => this.tell('onPictureInPictureStateUpdate', { state: 1 });
    element.onleavepictureinpicture = () => this.tell('onPictureInPictureStateUpdate', { state: 0 });
  }

  start(url: string): number {
    // An address that doesn't parse leaves the player as it was. After a 0 the stream can still
    // fail, which 'onError' tells later.
    if (!URL.canParse(url)) return -2;
    this.player.open(relayAddress(url, this.device.switches));
    return 0;
  }

  stop(): number {
    this.player.close();
    return 0;
  }

  showIn(viewId: number): number {
    return showInView(this.player.element, viewId) ? 0 : -2;
  }

  setVolume(volume: number): number {
    this.player.setVolume(volume / 100);
    return 0;
  }

  freeze(isFrozen: boolean): number {
    this.player.freeze(isFrozen);
    return 0;
  }

  wipe(): number {
    this.player.wipe();
    return 0;
  }

  /** A browser wants a touch for it; without one the picture stays where it is. */
  async enablePictureInPicture(enable: boolean): Promise<number> {
    const { element } = this.player;
    // A refusal is swallowed and the answer is still 0; the element's enter event tells whether
    // the picture has really moved out.
    if (enable) await element.requestPictureInPicture().catch(() => {});
    else if (document.pictureInPictureElement === element) await document.exitPictureInPicture();
    return 0;
  }

  end(): void {
    this.stopListening();
    this.player.end();
  }

  /**
   * `ended` gives both the code and the text: 'refused' is told as -5 with the message 'refused'.
   */
  private hear(event: StreamEvent): void {
    if ('state' in event) this.tell(stateEvents[event.state]);
    else if ('statistics' in event) this.tell('onStatisticsUpdate', event.statistics);
    else this.tell('onError', { errCode: errorCodes[event.ended], errMsg: event.ended });
  }

  private tell(type: string, params: unknown = {}): void {
    this.device.tell(liveCloudPlayerChannel, 'onPlayerListener', {
      identifier: this.identifier,
      type,
      params,
    });
  }
}
