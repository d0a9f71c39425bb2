// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import {
  AppNotificationOverviewDto,
  appNotificationApiProvider,
} from '@/core/network/api/notification/app-notification-api';
import { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '../account/open-test-account';
import { unreadNotificationsProvider } from './app-notification-overview-controller';
import { inAppNotificationCenterProvider } from './in-app-notification-center';
import { inAppNotificationSourceProvider } from './in-app-notification-source';
import { inAppNotificationBannerSuppressedProvider } from './quiet-banners';

const clock = testClock();

const signal = {
  signalType: 'APP_NOTIFICATION_CREATED',
  schemaVersion: 1,
  notificationId: '7',
  category: 'SYSTEM',
  title: 'Preview',
};

/** What slides in for what the service says; `detail` is what can be read of it then. */
function open(
  detail: object | null = { title: 'Parcel', summary: 'On its way' },
  answers: Readonly<Record<string, Promise<void>>> = {},
  overview = async () => AppNotificationOverviewDto.fromJson({ categories: [] }),
) {
  const { container, signIn } = openTestAccount(anna, [
    override(
      appNotificationApiProvider,
      () =>
        ({
          detail: async ({ notificationId }: { notificationId: string }) => {
            if (!detail) throw new Error('offline');
            await answers[notificationId];
            return AppNotificationItem.fromJson({ id: notificationId, ...detail });
          },
          overview,
        }) as never,
    ),
  ]);
  const source = container.read(inAppNotificationSourceProvider);
  return {
    container,
    signIn,
    hear: (param: unknown) => source.hear({ cmd: 'appNotificationCreated', param, fromUid: 'administrator' }),
    cards: () => container.read(inAppNotificationCenterProvider).map(({ title, body }) => [title, body]),
  };
}

it('shows each notification once, however it is wrapped and however often it is told', async () => {
  const { hear, cards, container } = open();
  await hear(signal);
  await hear({ cmd: 'x', payload: JSON.stringify({ data: signal }) });
  expect(cards()).toEqual([['Parcel', 'On its way']]);
  await hear({ ...signal, notificationId: '8', dedupeKey: 'same' });
  await hear({ ...signal, notificationId: '9', dedupeKey: 'same' });
  expect(cards()).toHaveLength(2);
  await clock.pass(120_000);
  await hear(signal);
  expect(cards()).toHaveLength(3);
  const letGo = container.handle(inAppNotificationBannerSuppressedProvider).hold();
  await hear({ ...signal, notificationId: '10' });
  letGo();
  expect(cards()).toHaveLength(3);
});

it('shows nothing that could only be read when somebody else had signed in, or wanted it quiet', async () => {
  const { hear, cards, container, signIn } = open();
  const heard = hear(signal);
  const letGo = container.handle(inAppNotificationBannerSuppressedProvider).hold();
  await heard;
  letGo();
  const late = hear({ ...signal, notificationId: '8' });
  signIn({ ...anna, id: 'ben' });
  await late;
  expect(cards()).toEqual([]);
});

it('counts what comes while the last news are being counted', async () => {
  let unreadCount = 0;
  const { hear, container } = open(undefined, {}, async () => {
    const counted = { categories: [{ category: 'SYSTEM', unreadCount }] };
    await new Promise<void>((done) => clock.after(100, done));
    return AppNotificationOverviewDto.fromJson(counted);
  });
  container.listen(unreadNotificationsProvider, () => {});
  await clock.pass(50);
  unreadCount = 1;
  await hear(signal);
  await clock.pass(1000);
  expect(container.read(unreadNotificationsProvider)).toBe(1);
});

it.each([
  { ...signal, schemaVersion: 2 },
  { ...signal, category: 'system' },
  { ...signal, notificationId: ' ' },
  'nothing',
])('ignores %j', async (param) => {
  const { hear, cards } = open();
  await hear(param);
  expect(cards()).toEqual([]);
});

it.each([
  [null, ['Preview', null]],
  [{ title: ' ', content: '<p>Only <b>this</b><img src=x onerror=alert(1)></p>' }, ['Only this', null]],
])('has words where %j is known', async (detail, card) => {
  const { hear, cards } = open(detail);
  await hear(signal);
  expect(cards()).toEqual([card]);
});

it.each([1000, 60_000])(
  'shows them in the order in which they came, and soon: one is read in %i ms',
  async (ms) => {
    const { hear, container } = open(undefined, { 7: sleep(ms) });
    const all = Promise.all([hear(signal), hear({ ...signal, notificationId: '8' })]);
    await clock.pass(3000);
    await all;
    expect(container.read(inAppNotificationCenterProvider).map(({ id }) => id)).toEqual(['7', '8']);
  },
);
