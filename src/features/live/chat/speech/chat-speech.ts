/*
 * Turns what the signed-in user says or does into a chat line of their own and a matching message
 * on the room's channel. Typed text and named notices both get their line and extra from lineOf,
 * so what the user sees and what is sent rest on the same facts, and both show the line before
 * sending it. Typed text must first pass the limit and the check for obstacles, and loses its line
 * on failure; a notice passes no limit, waits for the channel and keeps its line.
 */
import { clock } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { provide, type Ref } from '@/core/state/provider';
import { displayAnchorLevelProvider } from '@/shared/account/anchor-level';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { ImRefusedError } from '@/shared/im/im-refused-error';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { ownStandingProvider } from '../../room/state/own-standing';
import { roomProvider } from '../../room/state/room';
import { liveRoomActivityProvider } from '../activity/live-room-activity-controller';
import { chatLineOf } from '../domain/chat-line-of';
import type { ChatMessage } from '../domain/chat-message';
import { liveRoomChatProvider } from '../lines/live-room-chat-message-buffer';
import { roomChannelProvider } from '../room-channel/room-channel';
import { SYSTEM_NOTICE_PREFIX } from '../room-channel/text-reader';
import { OwnTextLimit } from './own-text-limit';
import { ownExtra, ownVoice } from './own-words';

export type LiveImSendOutcome =
  | 'success'
  | 'channelNotReady'
  | 'imNotReady'
  | 'rateLimited'
  /** The user may not talk here, whatever the line does. */
  | 'refused'
  | 'failed';

const MOST_LOOKS = 8;
const LOOK_AGAIN_MS = 400;

/** What the user says in the room. */
export class ChatSpeech {
  private readonly limit = new OwnTextLimit();
  private count = 0;
  /** In how many milliseconds the last refused text may be sent. */
  outgoingRetryAfter: number | null = null;

  constructor(private readonly ref: Ref) {}

  /** The line is there at once, and goes again when the cloud refuses it. Never fails. */
  async sendLiveText(words: string): Promise<LiveImSendOutcome> {
    const text = words.trim();
    if (!text) return 'failed';
    // waitFor answers 0 when the text may go now; turning that into null also clears the wait left
    // by an earlier refusal.
    this.outgoingRetryAfter = this.limit.waitFor(text) || null;
    if (this.outgoingRetryAfter !== null) return 'rateLimited';
    const obstacle = this.obstacle();
    if (obstacle) return obstacle;
    const own = this.lineOf(text, false);
    if (!own) return 'failed';
    const { container } = this.ref;
    const chat = container.handle(liveRoomChatProvider);
    const channel = container.handle(roomChannelProvider);
    // Counted before the channel answers, so that the same text sent again while the first is
    // still under way meets the pause on repeats.
    this.limit.count(text);
    chat.appendOwn(own.line);
    try {
      await channel.send(text, own.extra);
      return 'success';
    } catch (error) {
      Log.w('[LiveRoomImChat] sendTrimmedText 异常', error);
      // Lifts the pause on this text only; its place in the sliding window stays taken. The line
      // is removed by id, so an equal text sent earlier keeps its own.
      this.limit.forget(text);
      chat.remove(own.line.id);
      return error instanceof ImRefusedError ? 'refused' : 'failed';
    }
  }

  /**
   * Tells the room what the user has done: `told` makes the text of their name. The anchor's own doings are no news. Nobody
   * waits for it.
   */
  async publishNamedNotice(told: (name: string) => string): Promise<void> {
    const { container, isCurrent } = this.ref;
    // The user may be in another room by now.
    if (!isCurrent) return;
    const profile = container.read(currentUserProfileProvider);
    if (!profile || container.read(roomProvider).visit?.role === 'anchor') return;
    const name = profile.nickName?.trim() || profile.username?.trim() || pick('观众', 'Guest');
    // The name is handed on so that the extra carries the same fallback as the text; lineOf alone
    // would leave it empty for a user without a nickname.
    const own = this.lineOf(told(name).trim(), true, name);
    if (!own) return;
    const { line, extra } = own;
    // The chat gets the line only when project doesn't take it, so it isn't shown twice. It is
    // there before the wait below and stays if sending fails.
    if (!container.handle(liveRoomActivityProvider).project(line))
      container.handle(liveRoomChatProvider).appendOwn(line);
    const channel = container.handle(roomChannelProvider);
    if (!(await this.becomesReady()))
      return Log.w(`[LiveRoomImChat] 发送公屏系统提示失败 outcome=${this.obstacle()}`);
    await channel
      .send(SYSTEM_NOTICE_PREFIX + line.text, extra)
      .catch((error) => Log.w('[LiveRoomImChat] sendSystemNotice 异常', error));
  }

  /** Whether something can be said here, now or in a moment. */
  async becomesReady(): Promise<boolean> {
    // Looks afresh each round, so a channel bound meanwhile ends the wait. Eight looks have seven
    // pauses between them: 7 × 400 ms, about 2.8 seconds at most.
    for (let looks = 1; this.obstacle(); looks++) {
      if (looks === MOST_LOOKS || !this.ref.isCurrent) return false;
      await sleep(LOOK_AGAIN_MS);
    }
    return true;
  }

  /**
   * Null means the way is free. The room is checked before the session, so channelNotReady is the
   * answer when both are lacking.
   */
  private obstacle(): 'channelNotReady' | 'imNotReady' | null {
    const { container } = this.ref;
    if (!this.ref.isCurrent || !container.read(roomProvider).boundChannelId) return 'channelNotReady';
    return container.handle(imSessionCoordinatorProvider).hasActiveUserSession ? null : 'imNotReady';
  }

  private lineOf(text: string, isSystem: boolean, noticeName?: string) {
    const { container } = this.ref;
    const profile = container.read(currentUserProfileProvider);
    if (!profile || !text) return null;
    const me = {
      profile,
      standing: container.read(ownStandingProvider),
      isAnchor: container.read(roomProvider).visit?.role === 'anchor',
      anchorLevel: container.read(displayAnchorLevelProvider),
    };
    const name = noticeName ?? profile.nickName?.trim() ?? '';
    const extra = ownExtra(name, me);
    // The counter keeps ids apart when two lines are made in the same millisecond, as in
    // local_echo_1000_1 and local_echo_1000_2.
    const id = `local_echo_${clock.now()}_${++this.count}`;
    const line: ChatMessage = chatLineOf(
      { id, createdAt: clock.now(), text, isSystem, name, extra },
      ownVoice(me),
    );
    return { line, extra };
  }
}

export const chatSpeechProvider = provide('chatSpeech', (ref) => new ChatSpeech(ref), { keep: 'visit' });
