/*
 * Drives the small window through a page stack, a container and a surface, while the tests
 * themselves play the host, the foreground flag and the drawn room page. Each test starts from
 * watch(), which leaves the viewer on the page of room 7 with a visit running. From there it
 * minimises, taps, closes or sends host events, then checks which page is on top, whether a
 * surface floats and whether the visit goes on. Opening a page takes clock time, so tests pass
 * time before they look or call draw().
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { LiveRoomRoute } from '@/shared/routes/live-routes';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { openTestRooms } from '../../room/state/open-test-room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { holdVisit } from '../../session/hold-visit';
import { roomPageProvider } from '../../session/leave-room';
import { viewerPictureProvider } from '../../session/picture/viewer-picture';
import { smallWindowProvider } from './small-window';

/**
 * A foreground flag set by hand. In watch() inForegroundProvider follows it, so become() reaches
 * the small window as the viewer leaving the app or coming back.
 */
class Foreground extends Controller<boolean> {
  protected override build(): boolean {
    return true;
  }
  become(isInFront: boolean): void {
    this.state = isInFront;
  }
}
const foregroundProvider = provideController('foreground', () => new Foreground(), { keep: 'app' });

const clock = testClock();

/**
 * What getRoomInfo answers throughout these tests; it gives the refusal test below a reason to
 * tell the viewer.
 */
const kickedOut = LiveRoomNewInfoVO.fromJson({ roomId: '7', viewerAccess: { kickedOut: true } });

/** A viewer in room 7, whose page is open. */
async function watch() {
  // Does nothing until the bridge calls listen, which puts the real way of sending host events
  // here.
  let tellHost: (channel: string, event: string, argument: unknown) => void = () => {};
  const bridge = new HostBridge({ call: async () => 0, listen: (tell) => (tellHost = tell) });
  const { container, inside } = openTestRooms([
    override(hostBridgeProvider, () => bridge),
    override(preferencesStoreProvider, () => new PreferencesStore()),
    override(inForegroundProvider, (ref) => ref.watch(foregroundProvider)),
    override(goRouterProvider, () => stack),
    override(viewerPictureProvider, () => ({ surface, isSeen: true, playBeyondApp() {} })),
    override(liveRepositoryProvider, () => ({ getRoomInfo: async () => kickedOut }) as never),
  ]);
  const room = inside();
  // The overrides above already name surface and stack. That works because they are read only when
  // a provider is built; building one of those two providers before its constant is set would
  // throw.
  const surface = container.handle(surfacesProvider).open(() => null);
  const stack: PageStack = new PageStack({
    container,
    start: '/',
    routes: [
      pageRoute(typedRoute('/'), async () => () => null, { tab: 0 }),
      pageRoute(LiveRoomRoute, async () => () => null),
    ],
  });
  /** What the room's page does when it is drawn. */
  const draw = () => {
    const page = stack.view.top?.screen;
    const visit = container.read(currentVisitProvider);
    if (!page || !visit || !stack.location.path.startsWith('/live/room/')) return;
    // The page takes its hold before it announces itself. isOn() makes an open small window drop
    // its own hold, so in the other order nobody would hold the visit for a moment.
    const letGo = holdVisit(container, visit);
    container.handle(roomPageProvider).isOn(page);
    // Leaving the page gives up its hold, once only, since the subscription ends first. After
    // minimise() the visit then rests on the small window's hold alone.
    const stop = stack.subscribe(() => {
      if (page.isShown) return;
      stop();
      letGo();
    });
  };
  void stack.push(LiveRoomRoute.at({ roomId: '7' }));
  await clock.pass(100);
  draw();
  const smallWindow = container.handle(smallWindowProvider);
  // A surface counts as floating while it has a window; docking it takes that away.
  const floats = () => container.read(surfacesProvider).some(({ window }) => window !== null);
  const pip = (isOn: boolean) => tellHost('morvane/live_system_pip', 'onPictureInPictureModeChanged', isOn);
  const prepare = () => tellHost('morvane/live_system_pip', 'onPrepareForPictureInPicture', null);
  const place = () => stack.location.path;
  const isVisited = () => container.read(currentVisitProvider) !== null;
  return { container, stack, room, smallWindow, draw, floats, pip, prepare, place, isVisited };
}

it('takes the picture along, and hands it back to the room’s page', async () => {
  const { smallWindow, container, draw, floats, place, isVisited } = await watch();
  expect(smallWindow.minimise()).toBe(true);
  // The page is gone but the visit isn't, because minimise() takes its hold before it closes the
  // page.
  expect([place(), floats(), isVisited()]).toEqual(['/', true, true]);
  const [open] = container.read(surfacesProvider);
  // Tapped twice on purpose: the second tap comes while the first is still opening the page, and
  // must be ignored.
  open?.window?.onTap();
  open?.window?.onTap();
  await clock.pass(100);
  // The page is on top, yet the picture floats until that page announces itself in draw().
  expect([place(), floats()]).toEqual(['/live/room/7', true]);
  draw();
  expect([floats(), isVisited()]).toEqual([false, true]);
});

it('hands the picture back also when the room is opened from somewhere else', async () => {
  const { smallWindow, stack, draw, floats, isVisited } = await watch();
  smallWindow.minimise();
  // Nobody taps the window here, so only its listener on the room page can hand the picture back.
  void stack.push(LiveRoomRoute.at({ roomId: '7' }));
  await clock.pass(100);
  draw();
  expect([floats(), smallWindow.state.isOpen, isVisited()]).toEqual([false, false, true]);
});

it('ends the visit when it is closed, and when there is nothing to watch any more', async () => {
  const first = await watch();
  first.smallWindow.minimise();
  first.container.read(surfacesProvider)[0]?.window?.onClose();
  expect([first.floats(), first.isVisited()]).toEqual([false, false]);

  const second = await watch();
  second.smallWindow.minimise();
  // Leaves a stage that can't be watched, which makes the window close itself and leave the room.
  second.room.change('broadcast over');
  expect([second.floats(), second.isVisited()]).toEqual([false, false]);
});

it('closes with a word for whoever was kicked out', async () => {
  const { container, smallWindow, room, isVisited } = await watch();
  smallWindow.minimise();
  room.change('refused');
  expect(isVisited()).toBe(false);
  // The visit ends at once, but the reason comes from an awaited getRoomInfo, so the message
  // appears only after pending promises have run.
  await clock.pass(0);
  expect(container.read(globalErrorProvider)).toHaveLength(1);
});

it('leads back into the room when the viewer comes back to the app, and ends with the system’s window otherwise', async () => {
  const first = await watch();
  first.smallWindow.minimise();
  // Away is remembered only if the window is open at this moment. It is for the first viewer,
  // while the others leave from the room's page and rely on the host's event to minimise.
  const leaveApp = ({ container }: typeof first) => container.handle(foregroundProvider).become(false);
  leaveApp(first);
  first.container.handle(foregroundProvider).become(true);
  await clock.pass(100);
  expect(first.place()).toBe('/live/room/7');

  const second = await watch();
  leaveApp(second);
  second.pip(true);
  expect([second.place(), second.isVisited()]).toEqual(['/', true]);
  second.pip(false);
  // The system's window closed with the app still behind, so the wait of 1000 ms runs out in full
  // and the visit ends.
  await clock.pass(1000);
  expect(second.isVisited()).toBe(false);

  const third = await watch();
  leaveApp(third);
  third.pip(true);
  third.pip(false);
  // 300 ms is within the 1000 ms allowed, so coming to the front now counts as expanding the
  // system's window and leads back to the room.
  await clock.pass(300);
  third.container.handle(foregroundProvider).become(true);
  await clock.pass(100);
  expect(third.place()).toBe('/live/room/7');

  const fourth = await watch();
  leaveApp(fourth);
  // The system thinks better of it, and shows no window.
  fourth.prepare();
  // Preparing alone minimises the room without marking it system-wide, so the return to the
  // foreground is enough to reopen the page.
  expect(fourth.place()).toBe('/');
  fourth.container.handle(foregroundProvider).become(true);
  await clock.pass(100);
  expect(fourth.place()).toBe('/live/room/7');
});
