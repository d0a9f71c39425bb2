import { SerialQueue } from '@/core/async/serial-queue';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { provide, type Ref } from '@/core/state/provider';
import type { ImCommand } from '../im/im-command';
import { AppNotificationActionMapper } from './app-notification-action-mapper';
import { appNotificationOverviewControllerProvider } from './app-notification-overview-controller';
import { appNotificationRepositoryProvider } from './app-notification-repository';
import { type InAppNotificationEvent, inAppNotificationCenterProvider } from './in-app-notification-center';
import { type NotificationSignal, readSignal, SignalRepeats } from './notification-signal';
import { inAppNotificationBannerSuppressedProvider } from './quiet-banners';

/** No card waits longer for its details, nor for those of the cards before it. */
const DETAILS_MS = 3000;

/** Acts on what the service says that it has told the user: counts it at once, and lets a card slide in. */
export class InAppNotificationSource {
  private readonly repeats = new SignalRepeats();
  /** Cards come in the order of the signals, whichever is answered first. */
  private readonly cards = new SerialQueue();

  constructor(private readonly ref: Ref) {}

  async hear(command: ImCommand): Promise<void> {
    const signal = readSignal(command);
    if (!signal) return Log.w(`[Notification] 忽略不可解析的通知命令 cmd=${command.cmd}`);
    if (this.repeats.has(signal)) return;
    const { container } = this.ref;
    const overview = container.handle(appNotificationOverviewControllerProvider);
    overview.applyIncomingSignalHint(signal);
    this.countAgain();
    if (this.isQuiet) return;
    const { notificationId } = signal;
    const notifications = container.read(appNotificationRepositoryProvider);
    // Without its details the signal says enough for a card.
    const reading = withTimeOut(
      notifications.getNotificationDetail(notificationId, { markRead: false }),
      DETAILS_MS,
    ).catch(() => null);
    await this.cards.add(async () => {
      const detail = await reading;
      const event = detail ? cardOf(detail, signal) : previewOf(signal);
      if (event && this.ref.isCurrent && !this.isQuiet)
        container.handle(inAppNotificationCenterProvider).publish(event);
    });
  }

  async markRead(notificationId: string): Promise<void> {
    // What can't be marked still counts as new.
    await this.ref.container
      .read(appNotificationRepositoryProvider)
      .markNotificationRead(notificationId)
      .then(
        () => this.countAgain(),
        () => {},
      );
  }

  /** Somebody may have read or missed something. */
  countAgain(): void {
    const overview = this.ref.container.handle(appNotificationOverviewControllerProvider);
    void overview.refreshSilently({ force: true });
  }

  private get isQuiet(): boolean {
    return this.ref.container.read(inAppNotificationBannerSuppressedProvider).isQuiet;
  }
}

function cardOf(detail: AppNotificationItem, signal: NotificationSignal): InAppNotificationEvent | null {
  const { title, summary, content } = detail;
  const card = written(signal, title, summary.trim() || plain(content ?? ''));
  return card && { ...card, action: AppNotificationActionMapper.fromDetail(detail) };
}

function previewOf(signal: NotificationSignal): InAppNotificationEvent | null {
  const { title, summary, category, notificationId } = signal;
  const card = written(signal, title ?? '', summary ?? '');
  return card && { ...card, action: AppNotificationActionMapper.defaultAction(category, notificationId) };
}

/** Null when there is nothing to say. */
function written({ dedupeKey, notificationId }: NotificationSignal, title: string, message: string) {
  const [head = '', body = null] = [title.trim(), message].filter(Boolean);
  return head ? { id: dedupeKey ?? notificationId, title: head, body, variant: 'info' as const } : null;
}

/** Nothing in it runs or is fetched meanwhile. */
const plain = (html: string): string =>
  new DOMParser().parseFromString(html, 'text/html').body.textContent?.trim() ?? '';

export const inAppNotificationSourceProvider = provide(
  'inAppNotificationSourceProvider',
  (ref) => new InAppNotificationSource(ref),
  { keep: 'account' },
);
