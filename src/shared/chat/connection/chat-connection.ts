import { type Cancel, clock } from '@/core/async/clock';
import { Deadline } from '@/core/async/deadline';
import { sleep } from '@/core/async/sleep';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import type { Ref } from '@/core/state/provider';
import type { ImConnectionStatus } from '@/shared/im/im-connection-status';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { type ImSessionCredentials, isValid } from '@/shared/im/im-session-credentials';
import type { ChatTimeline } from '../timeline/chat-timeline';

export interface ChatConnectionSettings {
  /** Names the chat among those that listen. */
  readonly key: string;
  readonly timeline: Pick<ChatTimeline<object>, 'connectionLost' | 'failAll'>;
  /** There is a connection again: what was missed can be read. */
  readonly isBack: () => void;
}

const SIGN_IN_MS = 8000;
const TRY_AGAIN_MS = 5000;
const CONNECTION_MS = 3000;
const CONNECTION_STEP_MS = 200;

/** The line of one open chat to the messaging cloud. It lives as long as the build that made it. */
export class ChatConnection {
  private isUp = false;
  private signingIn: Promise<unknown> | null = null;
  private cancelNextTry: Cancel = () => {};

  constructor(
    private readonly ref: Ref,
    private readonly chat: ChatConnectionSettings,
  ) {
    const im = ref.handle(imServiceProvider);
    im.addConnectionStatusListener(chat.key, (status) => this.follow(status));
    ref.onDispose(() => {
      this.cancelNextTry();
      im.removeConnectionStatusListener(chat.key);
    });
    ref.listen(networkReachabilityFeedbackProvider, (incident) => incident && chat.timeline.failAll());
    ref.listen(networkReachabilityRecoveryProvider, () => chat.isBack());
  }

  get isConnected(): boolean {
    return this.isUp;
  }

  /** Answers who the user is there. Without a network the last answer counts, for what is on the device. */
  async signIn(): Promise<ImSessionCredentials> {
    const coordinator = this.ref.handle(imSessionCoordinatorProvider);
    try {
      const credentials = await withTimeOut(coordinator.ensureUserSession(), SIGN_IN_MS);
      this.isUp = coordinator.hasActiveUserSession;
      // A line that stood once comes back by itself; one that never came about doesn't.
      if (!this.isUp && coordinator.currentUid === null) this.tryAgainSoon();
      return credentials;
    } catch (error) {
      this.isUp = coordinator.hasActiveUserSession;
      const { lastCredentials } = coordinator;
      if (!lastCredentials || !isValid(lastCredentials)) throw error;
      Log.w('[ChatConnection] ensureUserSession 失败，使用缓存凭证', error);
      return lastCredentials;
    }
  }

  /** Answers whether there is a connection, if need be after a moment. */
  async waitUntilConnected(): Promise<boolean> {
    if (!this.isUp) this.signInAgain();
    const end = Deadline.in(CONNECTION_MS);
    while (!this.isUp && this.ref.isCurrent && !end.isOver) await sleep(CONNECTION_STEP_MS);
    return this.isUp;
  }

  private tryAgainSoon(): void {
    this.cancelNextTry();
    if (this.ref.isCurrent)
      this.cancelNextTry = clock.after(TRY_AGAIN_MS, () => !this.isUp && this.signInAgain());
  }

  /** Nobody but the user brings back a session that the service has ended. */
  private signInAgain(): void {
    this.signingIn ??= this.signIn()
      .catch((error) => Log.w('[ChatConnection] 发送前重登失败', error))
      .finally(() => {
        this.signingIn = null;
      });
  }

  private follow(status: ImConnectionStatus): void {
    const wasUp = this.isUp;
    this.isUp = status === 'connected';
    if (!this.isUp) this.chat.timeline.connectionLost();
    if (status === 'kickedOffline') this.cancelNextTry();
    if (status === 'failed' || status === 'kickedOffline') this.chat.timeline.failAll();
    if (this.isUp && !wasUp) this.chat.isBack();
  }
}
