/*
 * Drives a PageStack without a browser or any drawing, and checks which entries it leaves open and
 * what the callers get back. A test usually takes a stack from home(), which has gone from /splash
 * to the first tab, acts on it and compares its shape() with a text. Opening and closing change
 * the entries at once, so a shape can be read in the next line, unless a guard has yet to answer
 * or the routes are yet to come. Motion and late answers need an await or the clock to pass. The
 * route table and the clock are shared, while each stack is new.
 */
import { describe, expect, it, vi } from 'vitest';
import { testClock } from '../core/async/test-clock';
import { Container } from '../core/state/container';
import { type PageRouteOptions, pageRoute } from './page-route';
import { PageStack, type PageStackOptions } from './page-stack';
import { needed, query, segment } from './route-fields';
import type { ScreenContext } from './screen-context';
import { typedRoute } from './typed-route';

const Room = typedRoute('/live/room/:roomId', { roomId: segment() }, {});
/**
 * The stack loads a page's code but never draws it, so a component that returns null is enough.
 */
const page = (pattern: string, options?: PageRouteOptions) =>
  pageRoute(typedRoute(pattern), async () => () => null, options);

/**
 * The redirects cover different ends: /circle and /circle2 lead to each other for ever, /order
 * stays only when it was given an extra, /old-draft leads to a page that can't do without one, and
 * /other-room to the only live room.
 */
const routes = [
  page('/splash', { alone: true }),
  page('/login', { alone: true }),
  page('/', { tab: 0 }),
  page('/mall', { tab: 1 }),
  page('/message', { tab: 2 }),
  page('/mine', { tab: 3 }),
  page('/a'),
  page('/b'),
  page('/guarded', { redirect: ({ location }) => `/login?redirect-to=${location.path}` }),
  page('/circle', { redirect: () => '/circle2' }),
  page('/circle2', { redirect: () => '/circle' }),
  page('/order', { redirect: ({ extra }) => (extra ? null : '/a') }),
  page('/draft', { needsExtra: true }),
  page('/old-draft', { redirect: () => '/draft' }),
  page('/other-room', { redirect: () => '/live/room/1' }),
  pageRoute(Room, async () => () => null, { onlyOne: 'live room' }),
  pageRoute(
    typedRoute('/search/:kind', { kind: segment(), word: needed('word'), tab: query('tab') }),
    async () => () => null,
  ),
];

function stackWith(options: Partial<PageStackOptions> = {}): PageStack {
  const stack = new PageStack({
    container: new Container(),
    start: '/splash',
    // Page motion ends after 300 ms, so a test that passes 400 or 1000 ms has it behind it.
    pageMs: () => 300,
    routes,
    ...options,
  });
  return stack;
}

/**
 * Tabs that were built earlier count even while another is shown: 'shell / /mine' doesn't tell
 * which of the two is open. A page put there by pushPage has no location and reads 'plain'.
 */
const shape = (stack: PageStack) =>
  stack.view.entries
    .filter((entry) => !entry.isLeaving)
    .map((entry) => (entry.kind === 'page' ? (entry.location?.text ?? 'plain') : entry.kind))
    .join(' ');
const overlay = { draw: () => null, enterMs: 250, exitMs: 200 };

const clock = testClock();

/** A stack that has left the splash. */
function home(options?: Partial<PageStackOptions>): PageStack {
  const stack = stackWith(options);
  // The splash is only marked as leaving here. It stays in the entries above the first tab until
  // its motion ends, which matters to tests that read entries by index.
  stack.go('/');
  return stack;
}

describe('opening', () => {
  // The row for /mine keeps / because a visited tab stays, whereas /login stands alone and takes
  // the shell and its tabs away too.
  it.each([
    ['/', 'shell /'],
    ['/mine', 'shell / /mine'],
    ['/a', 'shell / /a'],
    ['/login', '/login'],
    ['/nowhere', 'shell / /nowhere'],
    ['/live/room/a%2Fb', 'shell / /live/room/a%2Fb'],
  ])('go %s leaves %s', async (location, expected) => {
    const stack = home();
    stack.push('/b');
    stack.screen.open(overlay);
    stack.go(location);
    // What was open is out of the shape at once, but may stay in the entries until the motion
    // ends. Only then can the last check find nothing leaving.
    await clock.pass(1000);
    expect(shape(stack)).toBe(expected);
    expect(stack.view.entries.some((entry) => entry.isLeaving)).toBe(false);
  });

  // For /circle the loop in resolve runs six times, counting from 0 to 5. Six hops between two
  // locations end where they began, so the text it gives up on is /circle again. The room with the
  // broken percent code can't be decoded and keeps its raw text for the error page.
  it.each([
    ['/guarded', '/login?redirect-to=/guarded', true],
    ['/circle', '/circle', false],
    ['/search/mall?word=%E8%8C%B6', '/search/mall?word=%E8%8C%B6', true],
    ['/search/mall', '/search/mall', false],
    ['/search/mall/more?word=a', '/search/mall/more?word=a', false],
    ['/draft', '/draft', false],
    ['/live/room/%E0%A4%A', '/live/room/%E0%A4%A', false],
    ['https://share.example/live/room/7?x=1', '/live/room/7?x=1', true],
    ['', '/', true],
  ])('%s opens %s (a page: %s)', (location, expected, found) => {
    const stack = home();
    stack.push(location);
    const top = stack.view.top;
    expect(top?.location?.text).toBe(expected);
    expect(top?.route != null).toBe(found);
  });

  // An extra is handed on only while the location is still the one asked for. After the hop to
  // /draft it is undefined, and since that page needs one, it opens without a route.
  it('gives nothing that was meant for one page to another, to which it redirects', () => {
    const stack = home();
    stack.push({ location: '/old-draft', extra: { id: 1 } });
    expect([stack.view.top?.location?.text, stack.view.top?.extra]).toEqual(['/draft', undefined]);
  });

  it('runs the global redirect in every mode and again on refresh, keeping what a page was given', () => {
    let locked = false;
    const stack = home({ redirect: (at) => (locked && at.path !== '/login' ? '/login' : null) });
    stack.push({ location: '/order', extra: { id: 1 } });
    // The refresh has to resolve with the page's own extra: without it, /order would redirect to
    // /a.
    stack.refresh();
    expect(shape(stack)).toBe('shell / /order');
    locked = true;
    stack.refresh();
    expect(shape(stack)).toBe('/login');
    // The push is redirected to the page already on top and opens nothing, while replace and go
    // put a new /login in the place of the old one. Each way leaves a single one.
    for (const open of [() => stack.push('/a'), () => stack.replace('/a'), () => stack.go('/a')]) {
      open();
      expect(shape(stack)).toBe('/login');
    }
    stack.goThenPush('/', '/a');
    expect(shape(stack)).toBe('/login');
  });

  it('holds links from outside until the start has been left', () => {
    const stack = stackWith();
    stack.openLink('/live/room/7');
    expect(shape(stack)).toBe('/splash');
    stack.go('/');
    expect(shape(stack)).toBe('shell / /live/room/7');
    // A link begins anew as go does, so the room is taken away and doesn't stay beneath /a.
    stack.openLink('/a');
    expect(shape(stack)).toBe('shell / /a');
  });

  it('lets what is opened before all ways are here wait for them, in its order', async () => {
    const stack = stackWith({
      routes: [page('/splash', { alone: true })],
      allWays: Promise.resolve({ routes }),
    });
    // The link doesn't wait on the promise: it is kept as the pending one, and the delayed go
    // opens it on leaving the splash. The push was queued after that go, so /a lands above /b.
    stack.openLink('/b');
    stack.go('/');
    const answer = stack.push('/a');
    expect(shape(stack)).toBe('/splash');
    await clock.pass(0);
    expect(shape(stack)).toBe('shell / /b /a');
    stack.pop('answer');
    await expect(answer).resolves.toBe('answer');
  });

  it('opens the page that locks the app once, though the start and a link both lead there', () => {
    const stack = stackWith({ redirect: ({ path }) => (path === '/splash' ? null : '/login') });
    stack.openLink('/a');
    stack.go('/');
    // Entries on their way out are counted on purpose. A second /login that took the place of the
    // first would still show only once in the shape, but twice here.
    expect(stack.view.entries.filter((entry) => entry.location?.path === '/login')).toHaveLength(1);
  });

  it('opens once what a screen asks for twice', async () => {
    const stack = home();
    // It is the screen that joins the two requests; stack.push called twice would put two pages.
    const screen = stack.view.top?.screen as ScreenContext;
    const answers = Promise.all([screen.push('/a'), screen.push('/a')]);
    expect(shape(stack)).toBe('shell / /a');
    // The new page has a screen of its own, so the same location asked for from there is a new
    // request.
    stack.view.top?.screen.push('/a');
    expect(shape(stack)).toBe('shell / /a /a');
    stack.pop();
    stack.pop('answer');
    await expect(answers).resolves.toEqual(['answer', 'answer']);
  });

  it('leaves a way back from a page that takes the place of one that stood alone', () => {
    const stack = home();
    stack.go('/login');
    // With the shell gone, replace has to build it and its first tab before the page; otherwise /a
    // would be the lowest entry and back would have nothing to close.
    stack.replace('/a');
    expect(shape(stack)).toBe('shell / /a');
  });

  it('keeps one live room and the pages around it', async () => {
    const stack = home();
    const first = stack.push(Room.to({ roomId: '1' }));
    stack.push('/a');
    stack.push(Room.to({ roomId: '2' }));
    await expect(first).resolves.toBeUndefined();
    expect(shape(stack)).toBe('shell / /a /live/room/2');
  });

  it.each(['push', 'openLink'] as const)('a redirect to the one live room (%s) leads back to it', (open) => {
    const stack = home();
    stack.push(Room.to({ roomId: '1' }));
    const room = stack.view.top;
    stack.push('/a');
    stack.push('/b');
    // The second argument makes this a guard about loss, the kind that is asked before the pages
    // above the room are closed.
    const stop = stack.view.top?.screen.guardBack(() => false, true);
    stack[open]('/other-room');
    expect(shape(stack)).toBe('shell / /live/room/1 /a /b');
    stop?.();
    stack[open]('/other-room');
    // The very same entry has to be on top: a new room would have the same shape but would have
    // lost its state.
    expect(stack.view.top).toBe(room);
  });
});

describe('answers', () => {
  it('hands the value of the pop over, also through a replacement, and nothing for any other end', async () => {
    const stack = home();
    const login = stack.push('/a');
    // The two entries exchange what their openers wait on, so the promise from the push of /a is
    // now answered when /b closes.
    stack.replace('/b');
    stack.pop('signed in');
    await expect(login).resolves.toBe('signed in');

    const dropped = [stack.push('/a'), stack.pushPage(() => null), stack.screen.open(overlay)];
    stack.go('/mine');
    await expect(Promise.all(dropped)).resolves.toEqual([undefined, undefined, undefined]);
  });

  it('an overlay goes with its page, lies beneath what covers the page, and still answers afterwards', async () => {
    const stack = home();
    stack.push('/a');
    const screen = stack.view.top?.screen as ScreenContext;
    const dialog = screen.open(overlay);
    stack.push('/b');
    await clock.pass(400);
    // The overlay is inserted behind the last one of its owner, not at the end of the entries,
    // which is why /b stays above it.
    const second = screen.open(overlay);
    expect(shape(stack)).toBe('shell / /a overlay overlay /b');
    expect(screen.isCovered).toBe(true);
    stack.pop();
    stack.pop('second');
    await clock.pass(0);
    expect(screen.isCovered).toBe(false);
    stack.pop('agreed');
    await expect(Promise.all([dialog, second])).resolves.toEqual(['agreed', 'second']);
    const lost = screen.open(overlay);
    // The value is for whoever pushed /a. The overlay is only taken along, so its opener gets
    // nothing.
    screen.close('done');
    await expect(lost).resolves.toBeUndefined();
    expect(screen.isShown).toBe(false);
    // The owner is no longer in the stack, so nothing is put there and the answer comes at once
    // instead of never.
    await expect(screen.open(overlay)).resolves.toBeUndefined();
  });

  it('an overlay of the main shell lies over the open tab and is the first to go', async () => {
    const stack = home();
    const shell = stack.view.entries[0]?.screen as ScreenContext;
    const sheet = shell.open(overlay);
    stack.push('/a');
    // Tab pages lie above the shell in the entries too, but closeAbove spares them; only the sheet
    // and /a go.
    shell.closeAbove();
    expect(shape(stack)).toBe('shell /');
    await expect(sheet).resolves.toBeUndefined();
    shell.open(overlay);
    await stack.back();
    expect(shape(stack)).toBe('shell /');
  });

  it('closes a sheet and goes on from the page beneath, if that is still there', async () => {
    const stack = home();
    stack.push('/a');
    stack.screen.open(overlay);
    const sheet = stack.view.top?.screen as ScreenContext;
    const beneath = await sheet.closeAndGoOn();
    expect(beneath?.location).toBe('/a');
    beneath?.open(overlay);
    const other = stack.view.top?.screen as ScreenContext;
    // This takes /a away together with the overlay on it, so no page is left to go on from.
    stack.go('/');
    await expect(other.closeAndGoOn()).resolves.toBeNull();
  });
});

describe('back', () => {
  it('takes the highest entry, then leaves the app', async () => {
    const leaveApp = vi.fn();
    const stack = home({ leaveApp });
    stack.push('/a');
    stack.screen.open(overlay);
    await stack.back();
    expect(shape(stack)).toBe('shell / /a');
    await stack.back();
    expect(shape(stack)).toBe('shell /');
    await stack.back();
    expect(leaveApp).toHaveBeenCalledTimes(1);
  });

  it('leads nowhere from the lowest page, whatever lies over it', () => {
    const stack = home();
    stack.screen.open(overlay);
    // No time has passed since the splash was left, so it is still among the entries and has to be
    // filtered out.
    const open = stack.view.entries.filter(({ isLeaving }) => !isLeaving);
    expect(open.map(({ screen }) => screen.canPop)).toEqual([false, false, true]);
  });

  it('asks guards from the newest on, waits for a late answer, and ignores presses meanwhile', async () => {
    const stack = home();
    stack.push('/a');
    const screen = stack.view.top?.screen as ScreenContext;
    const answers: ((leave: boolean) => void)[] = [];
    const older = vi.fn(() => true);
    screen.guardBack(older);
    const stop = screen.guardBack(() => new Promise((resolve) => answers.push(resolve)));
    const first = stack.back();
    // The first press has run as far as the guard's open promise before it returned, so the entry
    // is already marked as asking and this one ends without a second question.
    await expect(stack.back()).resolves.toBe(false);
    answers[0]?.(false);
    await expect(first).resolves.toBe(false);
    expect(older).not.toHaveBeenCalled();
    stop();
    await expect(stack.back()).resolves.toBe(true);
    expect(older).toHaveBeenCalledTimes(1);
  });

  it('lets a finger drag a page, which uncovers the one beneath, and settles either way', async () => {
    const stack = home();
    stack.push('/a');
    // This removes the splash, which would otherwise be the third entry read below, and lets /a
    // arrive, as a page covers others only at progress 1.
    await clock.pass(400);
    const [, tab, a] = stack.view.entries;
    if (!tab || !a) throw new Error('two pages are open');
    expect(stack.isCovered(tab)).toBe(true);
    stack.drag(a, 0.4);
    expect(stack.isCovered(tab)).toBe(false);
    // The way back takes the share that is missing: 300 × (1 − 0.4) = 180 ms.
    stack.endDrag(a, false);
    await clock.pass(400);
    expect([a.progress.value, stack.isCovered(tab)]).toEqual([1, true]);
    stack.drag(a, 0.4);
    // Closing goes on from where the finger let go, so it takes 300 × 0.4 = 120 ms.
    stack.endDrag(a, true);
    await clock.pass(400);
    expect(shape(stack)).toBe('shell /');
  });
});

describe('a way that takes all pages away', () => {
  /** Two pages with something to lose, and one above them that has another use for back. */
  const write = () => {
    const stack = home();
    const asked: string[] = [];
    const answers: ((mayGo: boolean) => void)[] = [];
    for (const location of ['/a', '/b']) {
      stack.push(location);
      // A guard is handed the screen that is on top when it is asked, so the record shows both who
      // was asked and where the question stood.
      stack.view.top?.screen.guardBack((top) => {
        asked.push(`${location} on ${top.location}`);
        return new Promise((resolve) => answers.push(resolve));
      }, true);
    }
    stack.push('/live/room/7');
    // Not about loss, so only a press on back would ask it. Its no would otherwise stop each way
    // tried here.
    stack.view.top?.screen.guardBack(() => false);
    return { stack, asked, answer: (mayGo: boolean) => answers.shift()?.(mayGo) };
  };
  const before = 'shell / /a /b /live/room/7';

  it.each([
    ['a tab', (stack: PageStack) => void stack.push('/message'), 'shell / /message'],
    ['a link', (stack: PageStack) => stack.openLink('/search/mall?word=a'), 'shell / /search/mall?word=a'],
  ])('to %s asks each page that would lose something once, the highest first', async (_, leave, after) => {
    const { stack, asked, answer } = write();
    leave(stack);
    // The second try finds /b still being asked and gives up, so it adds no question.
    leave(stack);
    answer(true);
    await clock.pass(0);
    answer(false);
    await clock.pass(0);
    expect(asked).toEqual(['/b on /live/room/7', '/a on /live/room/7']);
    expect(shape(stack)).toBe(before);

    leave(stack);
    answer(true);
    await clock.pass(0);
    // One yes isn't enough: nothing is taken away before /a has agreed as well.
    expect(shape(stack)).toBe(before);
    answer(true);
    await clock.pass(1000);
    expect(shape(stack)).toBe(after);
  });

  it('is free when those who would lose something have closed by themselves', async () => {
    const { stack, asked, answer } = write();
    const [a, b] = ['/a', '/b'].map((path) =>
      stack.view.entries.find(({ location }) => location?.path === path),
    );
    void stack.push('/message');
    // The question stood on the room, which stays open, so the late yes still counts. /a is then
    // passed over, as it has left the stack.
    b?.screen.close();
    a?.screen.close();
    answer(true);
    await clock.pass(1000);
    expect(asked).toHaveLength(1);
    expect(shape(stack)).toBe('shell / /message');
  });

  it('asks nobody where the app has to go, also while somebody thinks about another way', async () => {
    const { stack, asked, answer } = write();
    void stack.push('/message');
    stack.go('/login');
    // The room on which the question stood is gone, so this yes comes to nothing and doesn't lead
    // from /login to /message.
    answer(true);
    await clock.pass(1000);
    expect(asked).toHaveLength(1);
    expect(shape(stack)).toBe('/login');
  });
});

it('keeps tabs as they were left, and builds them on the first visit', () => {
  const stack = home();
  const homePage = stack.view.entries[1];
  stack.selectTab(3);
  stack.selectTab(0);
  expect(shape(stack)).toBe('shell / /mine');
  expect(stack.view.top).toBe(homePage);
  stack.resetTab(0);
  // The new page is put behind the other tabs, after /mine, so it is looked up as the top and not
  // by its old index.
  expect(stack.view.top).not.toBe(homePage);
  expect(stack.view.top?.location?.path).toBe('/');
});

it('builds no tab beneath a page that stands alone, while the main shell still goes', async () => {
  const stack = home();
  stack.go('/login');
  // The shell is still among the entries, marked as leaving. Were it taken for an open one, a tab
  // would be built for it beneath /login.
  stack.resetTab(0);
  expect([stack.pop(), shape(stack)]).toEqual([false, '/login']);
});
