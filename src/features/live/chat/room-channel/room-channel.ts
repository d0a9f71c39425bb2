/*
 * Binds the visited room to one messaging channel at a time and passes on what arrives there. A
 * bind reuses or builds a Bound record, which holds one binding's scheduler and reader, and only
 * then joins the channel. Incoming texts, gifts and envelopes go through the scheduler, which runs
 * the reader's methods. The current record doubles as a token: whatever resumes after a wait
 * compares its own record with it and stops if they differ. The room's state learns of the channel
 * when a join succeeds and loses it on a failed join or an unbind.
 */
import { clock } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { type ImService, imServiceProvider } from '@/shared/im/im-service';
import { ImRoomChannelChat } from '@/shared/im/live-room/im-room-channel-chat';
import type { ImRoomMessageExtra } from '@/shared/im/live-room/im-room-message-extra';
import { onlineAudienceProvider } from '../../room/state/online-audience';
import { type Room, roomProvider } from '../../room/state/room';
import { roomKeepersProvider } from '../../room/state/room-keepers';
import { liveRoomChatProvider } from '../lines/live-room-chat-message-buffer';
import { LiveImIngressScheduler } from './live-im-ingress-scheduler';
import { RoomTalk } from './room-talk';

export interface ChannelOfRoom {
  readonly channelId: string;
  readonly liveRecordId: string;
}

/** The cloud pushes what was said before for a moment; what it keeps is asked for then. */
const BEFORE_HISTORY_MS = 400;
const AFTER_HISTORY_MS = 300;

interface Bound extends ChannelOfRoom {
  readonly ingress: LiveImIngressScheduler;
  readonly talk: RoomTalk;
  /**
   * Stays true once any join of this binding has succeeded, so a later bind of the same channel
   * doesn't ask for the history again.
   */
  hasJoined: boolean;
}

/** The visited room's channel at the messaging cloud: what is said there, and what the service tells its people. */
export class RoomChannel {
  private readonly chat: ImRoomChannelChat;
  private bound: Bound | null = null;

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
    // Both ids must match. A retry then keeps the lines, the scheduler and the reader, while a new
    // live record on the same channel starts afresh with an empty chat.
    const isSame = this.bound?.channelId === channelId && this.bound.liveRecordId === liveRecordId;
    const bound = isSame && this.bound ? this.bound : this.listen(channel);
    const isIn = await this.im.joinLiveTransportChannel(channelId).catch((error) => {
      Log.w(`[LiveRoomImChat] joinLiveTransportChannel 异常 channelId=${channelId}`, error);
      return false;
    });
    // Left, or bound to another channel, while the cloud was asked.
    if (this.bound !== bound) return false;
    // Has to be worked out before the change below, which overwrites the id it is compared with.
    const isNews = isIn && this.room.state.boundChannelId !== channelId;
    // Until the next try brings it back, the chat keeps what has been said.
    this.room.change('channel bound', { boundChannelId: isIn ? channelId : null });
    if (isNews) {
      void this.container.handle(onlineAudienceProvider).load({ silent: true });
      void this.container.handle(roomKeepersProvider).readAgain();
    }
    // Not awaited, so the caller gets its answer without the history's delay. The flag is set in
    // the same run, so of two overlapping binds only the first to succeed asks for it.
    if (isIn && !bound.hasJoined) void this.hearHistory(bound);
    bound.hasJoined ||= isIn;
    return isIn;
  }

  unbind(): void {
    const { bound } = this;
    if (!bound) return;
    // A bind or a history replay that is still waiting sees by this that its binding is over, and
    // touches nothing more.
    this.bound = null;
    bound.ingress.dispose();
    bound.talk.dispose();
    this.chat.detach();
    this.room.change('channel bound', { boundChannelId: null });
    void this.im.leaveLiveTransportChannel(bound.channelId);
  }

  /** Fails when the cloud refuses it. */
  send(text: string, extra: ImRoomMessageExtra): Promise<void> {
    return this.chat.sendTrimmedText(text, extra);
  }

  private listen(channel: ChannelOfRoom): Bound {
    this.unbind();
    this.container.handle(liveRoomChatProvider).clear();
    const ingress = new LiveImIngressScheduler();
    const talk = new RoomTalk(this.container, () => this.chat.endJoinPersistSuppression());
    this.chat.attach({
      ...channel,
      listenerKey: 'live_room',
      roomIds: [this.room.state.visit?.roomId ?? ''],
      // The priority is judged on arrival, but the text is read only when the scheduler runs the
      // closure.
      onText: (text) => ingress.add(talk.priorityOf(text), () => talk.hearText(text)),
      onHistoryBatch: (texts) => ingress.add('reliable', () => talk.hearHistory(texts)),
      onGift: (gift) => ingress.add('reliable', () => talk.hearGift(gift)),
      onEnvelope: (envelope) =>
        ingress.add(envelope.kind === 'event' ? 'control' : 'reliable', () => talk.hearEnvelope(envelope)),
    });
    this.bound = { ...channel, ingress, talk, hasJoined: false };
    return this.bound;
  }

  private async hearHistory(bound: Bound): Promise<void> {
    const start = clock.now();
    await sleep(BEFORE_HISTORY_MS);
    // The room may have been left during the wait, and a replay would then act on a detached or
    // newly attached chat.
    if (this.bound !== bound) return;
    await this.chat.replayJoinedRoomHistory();
    await sleep(AFTER_HISTORY_MS);
    if (this.bound !== bound) return;
    Log.d(`[LiveRoomImChat] 进房历史 ${clock.now() - start} ms channelId=${bound.channelId}`);
    // Takes the same way and priority as the history batches. Called directly, it could settle the
    // history while batches are still waiting in the scheduler.
    bound.ingress.add('reliable', () => bound.talk.settleHistory());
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
