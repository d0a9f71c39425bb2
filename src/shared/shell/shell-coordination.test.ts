/*
 * Drives three of the app-wide signals through their controllers and looks at what a listener
 * hears or what state is left. Each test builds its own container, so counters start at 0 and
 * nothing passes from one test to the next.
 */
import { expect, test, vi } from 'vitest';
import { Container } from '@/core/state/container';
import { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import { liveRoomCatalogRefreshProvider } from './live-room-catalog-refresh';
import { mainShellSidebarHostProvider } from './main-shell-sidebar-host';
import { homeSubTabReselectRefreshProvider } from './reselect-refresh';

test('a sub-tab that is tapped twice is asked twice', () => {
  const container = new Container();
  const tell = vi.fn();
  container.listen(homeSubTabReselectRefreshProvider, tell);
  container.handle(homeSubTabReselectRefreshProvider).bump(2);
  // Names the same sub-tab again; only the counter, now 2, tells a listener that this is a second
  // request.
  container.handle(homeSubTabReselectRefreshProvider).bump(2);
  expect(tell.mock.calls.map(([signal]) => signal)).toEqual([
    { index: 2, counter: 1 },
    { index: 2, counter: 2 },
  ]);
});

test('a room that closes is told by its id, and nothing without one', () => {
  const container = new Container();
  const refresh = container.handle(liveRoomCatalogRefreshProvider);
  // Blank once trimmed, so the revision stays 0 and the call for room 17 makes it 1.
  refresh.notifyRoomClosed('  ');
  refresh.notifyRoomClosed(' 17 ');
  expect(refresh.state).toEqual({ revision: 1, closedRoomId: '17' });
});

test('a page that leaves late takes no other page’s side panel away', () => {
  const container = new Container();
  const host = container.handle(mainShellSidebarHostProvider);
  const panel = () => ({
    owner: new MvDrawerInteractiveController(),
    Content: () => null,
    refresh: () => {},
  });
  const [first, second] = [panel(), panel()];
  host.register(first);
  host.register(second);
  // The second page's registration is held by now, so the owners differ and this call changes
  // nothing.
  host.unregister(first.owner);
  expect(host.state).toBe(second);
  host.unregister(second.owner);
  expect(host.state).toBeNull();
});
