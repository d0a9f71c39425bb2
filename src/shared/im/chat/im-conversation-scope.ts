import { ImChannelType, matchesIncoming } from '../im-channel-type';
import { ImC2cPeerId } from './im-c2c-peer-id';

/** The conversation that a screen shows. */
export class ImConversationScope {
  constructor(
    /** The signed-in user's id at the messaging cloud: a message from it is their own. */
    readonly uid: string,
    readonly channelType: number,
    readonly channelId: string,
  ) {}

  sameAs(other: ImConversationScope): boolean {
    return this.listenerKey === other.listenerKey;
  }

  /** Whether an incoming message of that channel belongs here. */
  matchesChannel(channelId: string, channelType: number): boolean {
    const isSame =
      channelId === this.channelId ||
      (this.channelType !== ImChannelType.group && ImC2cPeerId.samePersonalPeer(this.channelId, channelId));
    return isSame && matchesIncoming(this.channelType, channelType);
  }

  /** Under which the screen listens. */
  get listenerKey(): string {
    return [encodeURIComponent(this.uid), this.channelType, encodeURIComponent(this.channelId)].join(':');
  }
}
