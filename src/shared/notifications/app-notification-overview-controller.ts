/**
 * What is new in each category of the message centre. The tab's badge, its page and the lists all stand on it, so there is
 * one for the whole app: read when somebody signs in, again when something has changed, and never by two at once.
 */
import { Deadline } from '@/core/async/deadline';
import { freshReadings } from '@/core/async/fresh-readings';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provide, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import { appNotificationRepositoryProvider } from './app-notification-repository';
import { inferType, shortcutFor, withUnread } from './interaction-shortcuts';
import {
  emptyOverview,
  failedOverview,
  type MessageCenterCard,
  type MessageCenterOverview,
  totalUnreadCount,
} from './message-center-overview';
import type { NotificationSignal } from './notification-signal';

const FRESH_MS = 10_000;

export class AppNotificationOverviewController extends Controller<AsyncValue<MessageCenterOverview>> {
  private isGuest = false;
  private freshness = Deadline.at(0);
  private reading: Promise<boolean> | null = null;
  private readonly readFresh = freshReadings(() => this.read());

  protected override build(): AsyncValue<MessageCenterOverview> {
    this.ref.listen(networkReachabilityRecoveryProvider, () => void this.refreshSilently({ force: true }));
    this.isGuest = this.ref.watch(currentUserIdProvider) === null;
    return this.isGuest ? AsyncValue.data(emptyOverview) : AsyncValue.loading();
  }

  protected override start(): void {
    void this.refresh();
  }

  /** For who is looking: a failure shows on the cards. */
  async refresh(): Promise<void> {
    if (this.isGuest || (await this.readFresh())) return;
    this.update(({ data }) => AsyncValue.data(failedOverview(data)));
  }

  /** Unless `force` is set, what was read just now is good enough, and so is what somebody is reading. */
  async refreshSilently({ force = false } = {}): Promise<void> {
    if (this.isGuest) return;
    const isFresh =
      !this.freshness.isOver && !this.state.data?.cards.some(({ status }) => status === 'failed');
    if (force) await this.readFresh();
    else if (!isFresh) await (this.reading ?? this.readFresh());
  }

  /** Counts what has just come, before the service is asked. */
  applyIncomingSignalHint(signal: NotificationSignal): void {
    const { data } = this.state;
    const isKnown = (card: MessageCenterCard) => card.latestNotificationId === signal.notificationId;
    if (!data || data.cards.some(isKnown)) return;
    const cards = data.cards.map((card) =>
      card.category === signal.category && card.status === 'available'
        ? {
            ...card,
            unreadCount: card.unreadCount + 1,
            latestNotificationId: signal.notificationId,
            latestTitle: signal.title ?? card.latestTitle,
            latestSummary: signal.summary ?? card.latestSummary,
            latestTime: signal.createdAt,
          }
        : card,
    );
    const { interactionShortcutUnread } = data;
    this.state = AsyncValue.data({
      cards,
      interactionShortcutUnread:
        signal.category === 'INTERACTION'
          ? withUnread(interactionShortcutUnread, shortcutFor(inferType(signal)), 1)
          : interactionShortcutUnread,
    });
  }

  /** Answers whether the service could be asked. What is known stays when it couldn't. */
  private read(): Promise<boolean> {
    const reading = this.readOnce().finally(() => {
      if (this.reading === reading) this.reading = null;
    });
    this.reading = reading;
    return reading;
  }

  private async readOnce(): Promise<boolean> {
    try {
      const overview = await this.ref.container.read(appNotificationRepositoryProvider).getOverview();
      this.freshness = Deadline.in(FRESH_MS);
      this.state = AsyncValue.data(overview);
      return true;
    } catch {
      // The repository has logged it.
      if (!this.state.data) this.state = AsyncValue.data(failedOverview());
      return false;
    }
  }
}

export const appNotificationOverviewControllerProvider = provideController(
  'appNotificationOverviewControllerProvider',
  () => new AppNotificationOverviewController(),
  { keep: 'account' },
);

/** The number on the tab's badge. */
export const unreadNotificationsProvider = provide<number>(
  'unreadNotificationsProvider',
  (ref) =>
    ref.watch(appNotificationOverviewControllerProvider, ({ data }) => (data ? totalUnreadCount(data) : 0)),
  { keep: 'app' },
);
