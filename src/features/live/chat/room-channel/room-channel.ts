import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { type ImService, imServiceProvider } from '@/shared/im/im-service';
import { ImRoomChannelChat } from '@/shared/im/live-room/im-room-channel-chat';
import { type Room, roomProvider } from '../../room/state/room';
import { hearEnvelope } from './hear-envelope';

export interface ChannelOfRoom {
  readonly channelId: string;
  readonly liveRecordId: string;
}

/** The visited room's channel at the messaging cloud: what is said there, and what the service tells its people. */
export class RoomChannel {
  private readonly chat: ImRoomChannelChat;
  private joined: ChannelOfRoom | null = null;

  constructor(
    private readonly container: Container,
    private readonly im: ImService,
    private readonly room: Room,
  ) {
    this.chat = new ImRoomChannelChat(im);
  }

  /** Answers whether the room can be heard now. Listens before it joins, so that nothing said meanwhile is missed. */
  async bind(channel: ChannelOfRoom): Promise<boolean> {
    const { channelId, liveRecordId } = channel;
    if (this.joined?.channelId === channelId && this.joined.liveRecordId === liveRecordId) return true;
    this.unbind();
    this.joined = channel;
    const { roomId } = this.room.state.visit ?? { roomId: '' };
    this.chat.attach({
      channelId,
      liveRecordId,
      listenerKey: 'live_room',
      roomIds: [roomId],
      onEnvelope: (envelope) => hearEnvelope(this.container, envelope),
    });
    const isIn = await this.im.joinLiveTransportChannel(channelId).catch((error) => {
      Log.w(`[RoomChannel] 加入频道失败 channelId=${channelId}`, error);
      return false;
    });
    // Left, or bound to another channel, while the cloud was asked.
    if (this.joined !== channel) return false;
    if (!isIn) this.unbind();
    else this.room.change('channel bound', { boundChannelId: channelId });
    return isIn;
  }

  unbind(): void {
    const { joined } = this;
    if (!joined) return;
    this.joined = null;
    this.chat.detach();
    this.room.change('channel bound', { boundChannelId: null });
    void this.im.leaveLiveTransportChannel(joined.channelId);
  }
}

export const roomChannelProvider = provide(
  'roomChannel',
  (ref) => {
    const channel = new RoomChannel(ref.container, ref.handle(imServiceProvider), ref.handle(roomProvider));
    ref.onDispose(() => channel.unbind());
    return channel;
  },
  { keep: 'visit' },
);
