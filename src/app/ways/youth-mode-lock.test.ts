/** What a locked phone shows, whatever is done to it. `STEPS=5000 npm test youth-mode-lock` does more. */
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { HostBridge } from '@/host/host-bridge';
import { openPreferences } from '@/host/open-preferences';
import { goRouterProvider } from '@/router/go-router-provider';
import { PageStack } from '@/router/page-stack';
import type { ScreenContext } from '@/router/screen-context';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { isYouthModeAllowedPath } from '@/shared/navigation/youth-mode-lock';
import { youthModeKeys } from '@/shared/navigation/youth-mode-state';
import { keepRedirecting, redirectEverywhere } from './redirects';
import { routeList } from './route-list';

const clock = testClock();
const STEPS = Number(process.env.STEPS ?? 500);

/** The app as a page of the phone opens it. */
function openApp(preferences: PreferencesStore): PageStack {
  // Each tab has its own container but is handed the same preferences, as two pages of one phone
  // share their storage. A lock set once must therefore reach both.
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => preferences),
      override(signInStateProvider, () => 'signedIn'),
      override(
        goRouterProvider,
        (ref) =>
          new PageStack({
            container: ref.container,
            routes: routeList,
            start: '/splash',
            redirect: (at) => redirectEverywhere(ref.container, at),
          }),
      ),
    ],
  });
  // Reading the provider builds the stack, which `keepRedirecting` then needs.
  const stack = container.read(goRouterProvider);
  keepRedirecting(stack);
  return stack;
}

/** The same numbers in every run. */
function dice(seed: number) {
  let state = seed;
  return (sides: number) => {
    // The mask keeps 31 bits, so the state is never negative, and the shift drops the lowest bits,
    // which repeat soonest. From seed 7 the state becomes 1282168116, shifted 5008469, so a first
    // `roll(9)` gives 5.
    state = (Math.imul(state, 1_103_515_245) + 12_345) & 0x7fffffff;
    return (state >> 8) % sides;
  };
}

const shown = ({ pages }: PageStack) => pages.map(({ location }) => location.split('?')[0] as string);

async function lock(preferences: PreferencesStore): Promise<void> {
  // The digest goes first, so that whoever hears of the switch finds it already stored.
  await preferences.set(youthModeKeys.digest, 'of a password');
  await preferences.set(youthModeKeys.isOn, true);
}

it(`${STEPS} random steps never lead out of a locked phone`, async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const preferences = new PreferencesStore();
  const tabs = [openApp(preferences), openApp(preferences)];
  for (const tab of tabs) {
    tab.go('/mine/settings');
    void tab.push('/live/room/7');
  }
  // The lock begins while both tabs have pages open, so the first check also covers what was there
  // before.
  await lock(preferences);

  const roll = dice(7);
  // Parameters and wildcards become digits from 0 to 8: a pattern like `/live/room/:id` may turn
  // into `/live/room/5`. These rolls come from the same dice, so another route shifts all later
  // steps.
  const locations = routeList.map(({ route }) => route.pattern.replace(/:\w+|\*/g, () => String(roll(9))));
  // Picked by name, so a new function with such a beginning is tried without a change here.
  const facade = Object.entries(AppRouteFacade).filter(([name]) => /^(push|go|replace)/.test(name));
  const steps: Readonly<Record<string, (tab: PageStack, location: string) => unknown>> = {
    push: (tab, location) => void tab.push(location),
    go: (tab, location) => tab.go(location),
    replace: (tab, location) => tab.replace(location),
    link: (tab, location) => tab.openLink(location),
    back: (tab) => tab.back(),
    pop: (tab) => tab.pop(),
    tab: (tab) => tab.selectTab(roll(4) as 0),
    facade: (tab) => {
      const [, open] = facade[roll(facade.length)] as [
        string,
        (screen: ScreenContext, ...of: string[]) => unknown,
      ];
      return open(tab.view.top?.screen ?? tab.screen, '7', '7');
    },
    sessionEnds: (tab) => tab.go(AppRouteFacade.loginLocation),
    reload: (tab, location) => {
      const fresh = openApp(preferences);
      // The fresh stack takes the old one's place in `tabs` and knows of the lock only through the
      // shared preferences. Its link arrives while it is still at the splash page, which `go` then
      // leaves.
      tabs[tabs.indexOf(tab)] = fresh;
      fresh.openLink(location);
      fresh.go('/');
    },
  };
  const names = Object.keys(steps);
  for (let count = 0; count < STEPS; count++) {
    const tab = tabs[roll(tabs.length)] as PageStack;
    const name = names[roll(names.length)] as string;
    const location = locations[roll(locations.length)] as string;
    // A step may be refused with a rejection; only the pages shown afterwards count.
    void Promise.resolve(steps[name]?.(tab, location)).catch(() => {});
    await clock.pass(400);
    // Every tab is checked after each step, not just the one that moved.
    const wrong = tabs.flatMap(shown).filter((path) => !isYouthModeAllowedPath(path));
    // The step stands on both sides so that a failure prints which one led out.
    expect({ count, name, location, wrong }).toEqual({ count, name, location, wrong: [] });
  }

  // Without the lock the same page opens again, which shows that the tabs still work and weren't
  // merely stuck.
  await preferences.remove(youthModeKeys.isOn);
  for (const tab of tabs) {
    tab.go('/mine/settings');
    expect(tab.location.path).toBe('/mine/settings');
  }
});

it('what is open closes at once when the lock begins on another page of the phone', async () => {
  const preferences = new PreferencesStore();
  const tab = openApp(preferences);
  tab.go('/mine/wallet');
  // Something open above the page must go as well: the last line expects a page on top again.
  void tab.screen.open({ draw: () => null, enterMs: 0, exitMs: 0 });
  preferences.adopt(youthModeKeys.digest, '"of a password"');
  // `adopt` takes the stored JSON text, hence the quotes inside the digest. No time passes before
  // the check, so the pages must change within this call.
  preferences.adopt(youthModeKeys.isOn, 'true');
  expect(shown(tab)).toEqual(['/youth-mode/education/player/default']);
  expect(tab.view.top?.kind).toBe('page');
});

it('a lock that the phone was slow to read holds', async () => {
  const late = deferred<unknown>();
  const opening = openPreferences(new HostBridge({ call: () => late.promise, listen() {} }));
  // The host hasn't answered yet, and the clock stands still after this. Opening must give up
  // waiting within these 3000 ms, or the next `await` would never end.
  await clock.pass(3000);
  const tab = openApp(await opening);
  tab.go('/mine/wallet');
  late.resolve({ [youthModeKeys.isOn]: 'true', [youthModeKeys.digest]: '"of a password"' });
  // No time passes, but the promises waiting on the late answer get their turns.
  await clock.pass(0);
  expect(shown(tab)).toEqual(['/youth-mode/education/player/default']);
});
