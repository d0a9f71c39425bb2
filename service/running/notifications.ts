/*
 * Turns what happens in the world into notifications and sends them as commands over the messaging
 * cloud. Each notifiable kind goes through `tell`, which notes it first and sends only what was
 * noted, while reads are collected by person and go out together after a short wait. Both ways end
 * in `command`, which addresses the person by their cloud id.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { noticeOf, notifiable } from '../families/notification/notices';
import { cloudIdOf } from '../messaging/cloud-ids';
import { sendOverCloud } from '../messaging/messaging-cloud';
import type { Service } from '../service';
import { happenings } from '../world/happenings';
import { type News, type Notifiable, notify } from '../world/messaging/notifications';
import type { Running } from './running';

/** Who reads many marks each by itself. */
const TOGETHER_MS = 300;

/**
 * Whatever happens to somebody is noted for them, and told to all their phones at once; and so is that they have read it
 * on one.
 */
export const toldNotifications: Running = {
  begin(service) {
    const readers = new Set<string>();
    let cancel: Cancel = () => {};
    const tellReaders = () => {
      for (const personId of readers) command(service, personId, { cmd: 'appNotificationsRead' });
      // Also readies the next wait, since a timer is set only when a reader finds the set empty.
      readers.clear();
    };
    const hear = (what: Notifiable) => (told: unknown) => tell(service, { what, told } as News);
    const end = service.world.get(happenings).hear({
      ...Object.fromEntries(notifiable.map((what) => [what, hear(what)])),
      notificationsRead(personId) {
        // Later reads don't prolong the wait: one person's reads at 0, 100 and 200 ms give a
        // single command at 300 ms.
        if (readers.size === 0) cancel = clock.after(TOGETHER_MS, tellReaders);
        readers.add(personId);
      },
    });
    return () => {
      end();
      // Reads still waiting are dropped, not sent.
      cancel();
    };
  },
};

function tell(service: Service, news: News): void {
  const notification = notify(service.world, news);
  if (!notification) return;
  const { id: notificationId, personId, at: createdAt } = notification;
  const { category, sourceType, title, summary } = noticeOf(service.world, notification);
  const signal = { notificationId, category, sourceType, title, summary, createdAt };
  const param = { signalType: 'APP_NOTIFICATION_CREATED', schemaVersion: 1, ...signal };
  command(service, personId, { type: 99, cmd: 'appNotificationCreated', param });
}

function command({ hub }: Service, personId: string, what: object): void {
  sendOverCloud(hub, { to: cloudIdOf(personId), kind: 'mv_command', data: JSON.stringify(what) });
}
