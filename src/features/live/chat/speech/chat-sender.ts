/*
 * Takes a text from the input to the room's speech, one at a time. It first asks whether the user
 * may talk at all, then whether this room lets them, and only then sends. An outcome other than
 * success is told to the user, as a toast on the screen or as a global error. A rate limit also
 * sets the cooling state, which a timer takes back.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Controller, provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { isMutePeriodExpiredLocally } from '@/shared/account/user-mute-detail';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { canChat } from '../../room/domain/room-facts';
import { chatWantedSignal } from '../../room/signals/chat-wanted';
import { roomProvider } from '../../room/state/room';
import { chatSpeechProvider, type LiveImSendOutcome } from './chat-speech';

/** After a refusal that doesn't say how long to wait. */
const COOL_DOWN_MS = 2000;

/**
 * What the chat's input sends, with everything that may speak against it said to the user. Its state: whether they have to
 * wait, since they have said too much.
 */
export class ChatSender extends Controller<{ readonly isCoolingDown: boolean }> {
  private isSending = false;
  private cancelRest: Cancel = () => {};

  protected override build() {
    // Without this, a rest still running when the controller is disposed of would set its state
    // afterwards.
    this.ref.onDispose(() => this.cancelRest());
    return { isCoolingDown: false };
  }

  /** Answers whether the text has gone out. The second of two taps does nothing. */
  async sendMessage(screen: ScreenContext, text: string): Promise<boolean> {
    // The check and the lock run before the first await, so a second tap can't slip in between
    // them. The finally below opens the lock again even if something throws.
    if (this.isSending || !text.trim()) return false;
    this.isSending = true;
    try {
      return (await this.mayTalk(screen)) && (await this.send(screen, text));
    } finally {
      this.isSending = false;
    }
  }

  private async mayTalk(screen: ScreenContext): Promise<boolean> {
    const { container } = this.ref;
    const profile = container.read(currentUserProfileProvider);
    if (!profile) {
      // Only somebody known to be signed out is led to the login. In any other state without a
      // profile the text just isn't sent.
      if (container.read(signInStateProvider) === 'signedOut') void AppRouteFacade.pushLogin(screen);
      return false;
    }
    let isMuted = profile.muted;
    // The profile may still say muted after its time has run out on this device. The service is
    // then asked again, and its fresh answer decides, not the local clock.
    if (isMuted && isMutePeriodExpiredLocally(profile)) {
      await container.handle(currentUserActionsProvider).refreshUser({ force: true });
      isMuted = container.read(currentUserProfileProvider)?.muted ?? false;
    }
    if (isMuted) warn(screen, '您当前的账号处于禁言中', 'Your account is currently muted');
    // The refresh above takes time, and this controller may no longer be the current one when it
    // ends.
    return !isMuted && this.ref.isCurrent;
  }

  private async send(screen: ScreenContext, text: string): Promise<boolean> {
    const { container } = this.ref;
    const room = container.read(roomProvider);
    // Holds for viewers only: an anchor's text goes on to the speech whatever the room's chat
    // setting is.
    if (room.visit?.role === 'audience' && !canChat(room)) {
      tell(screen, 'refused');
      return false;
    }
    const speech = container.handle(chatSpeechProvider);
    let outcome = await speech.sendLiveText(text);
    // Either way the chat is asked for, so that a later try can work. Only an anchor's text is
    // then sent again, once, and the second outcome replaces the first in everything below.
    if (outcome === 'channelNotReady' || outcome === 'imNotReady') {
      container.handle(chatWantedSignal).post();
      // Who has just gone live greets the room before its chat is there.
      if (room.visit?.role === 'anchor' && (await speech.becomesReady()))
        outcome = await speech.sendLiveText(text);
    }
    // With ?? a given wait of 0 is kept. The default stands in only when there is no value.
    if (outcome === 'rateLimited') this.coolDown(speech.outgoingRetryAfter ?? COOL_DOWN_MS);
    if (outcome !== 'success') tell(screen, outcome);
    return outcome === 'success';
  }

  private coolDown(ms: number): void {
    this.state = { isCoolingDown: true };
    // An older timer would end the new rest too early: with rests of 2000 ms begun at 0 and at
    // 1500, it would fire at 2000 instead of 3500.
    this.cancelRest();
    this.cancelRest = clock.after(ms, () => {
      this.state = { isCoolingDown: false };
    });
  }
}

function warn(screen: ScreenContext, zh: string, en: string): void {
  // The key is built from the English words whatever the language shown, so the same warning keeps
  // the same key.
  if (screen.isShown) MvToast.show(screen, pick(zh, en), { type: 'warning', dedupeKey: `live_chat:${en}` });
}

function tell(screen: ScreenContext, outcome: Exclude<LiveImSendOutcome, 'success'>): void {
  // Unlike a warning, this doesn't ask whether the screen is still shown.
  const report = (zh: string, en: string) =>
    screen.container.handle(globalErrorProvider).reportError(pick(zh, en));
  switch (outcome) {
    case 'rateLimited':
      return warn(
        screen,
        '发言过于频繁，请稍后再试',
        'Messages are being sent too quickly. Please try again shortly.',
      );
    case 'channelNotReady':
      return warn(
        screen,
        '聊天暂未就绪，请稍后发送',
        'Chat is not ready yet. Please try sending again shortly.',
      );
    case 'refused':
      return warn(
        screen,
        '当前暂时无法在本直播间发言',
        'You cannot send messages in this live room right now.',
      );
    case 'imNotReady':
      return report('聊天服务未连接，请稍后再试', 'Chat service is not connected.');
    case 'failed':
      return report('消息发送失败，请检查网络后重试', 'Failed to send message. Please try again.');
  }
}

export const chatSenderProvider = provideController('chatSender', () => new ChatSender(), { keep: 'visit' });
