/**
 * Notifications that come while the app is in use. Whoever learns of one publishes it here, after deciding that it may
 * be shown now; the root of the app takes them in their order and shows them.
 */
import { EventStream } from '@/core/async/event-stream';
import { Controller, provideController } from '@/core/state/provider';

/** Where a tap on a notification leads. */
export type InAppNotificationAction = { readonly notificationId: string } & (
  | { readonly kind: 'routeLocation'; readonly location: string }
  | { readonly kind: 'openH5'; readonly location: string }
  | { readonly kind: 'customerService' }
  | { readonly kind: 'mineFanClubList' }
  | { readonly kind: 'mineFanClubDetail'; readonly anchorId: string }
);

export interface InAppNotificationEvent {
  readonly id: string;
  /** Never empty. */
  readonly title: string;
  readonly body: string | null;
  readonly variant: 'info';
  readonly action: InAppNotificationAction | null;
}

/** Equal for events that say the same to the user. */
export function displaySignature({ variant, id, body, title }: InAppNotificationEvent): string {
  return [variant, id, body ?? '', title].join('|');
}

/** Its value is what waits to be shown, the oldest first. What one user is told is none of the next one's business. */
export class InAppNotificationCenter extends Controller<readonly InAppNotificationEvent[]> {
  /** For who shows what one may be about. */
  readonly published = new EventStream<InAppNotificationEvent>();

  protected override build(): readonly InAppNotificationEvent[] {
    return [];
  }

  publish(event: InAppNotificationEvent): void {
    this.update((events) => [...events, event]);
    this.published.emit(event);
  }

  /**
   * For the root of the app: takes all away at once. One by one, the root would hear of each that it takes and show the
   * next ones first.
   */
  takeAll(): readonly InAppNotificationEvent[] {
    const events = this.state;
    if (events.length > 0) this.state = [];
    return events;
  }
}

export const inAppNotificationCenterProvider = provideController(
  'inAppNotificationCenterProvider',
  () => new InAppNotificationCenter(),
  { keep: 'account' },
);
