/**
 * The page stack: which screens are open, in which order, and what their openers are waiting for. It draws nothing
 * and needs no browser; the view draws what `view` says, and the browser's history follows it.
 *
 * What it promises:
 * - Pages and overlays share one order. An overlay covers the whole frame and goes with its page.
 * - A page that is covered stays, with all that it does.
 * - Whoever opens something gets an answer: the value it was closed with, or nothing when it went any other way. A
 *   page that takes another's place takes over those who wait.
 * - Every location goes through the redirects, however it was reached.
 * - Where the user wishes to go by `push` or by a link, nothing is lost without a question; `go` asks nobody.
 */
import { fetchCode } from '../core/async/fetch-code';
import { SingleFlight } from '../core/async/single-flight';
import { cubicBezier } from '../core/motion/cubic-bezier';
import type { Container } from '../core/state/container';
import { type Drawing, Entry, type EntryContent } from './entry';
import { type ParsedLocation, parseLocation } from './location';
import type { PageComponent, PageRoute, Tab } from './page-route';
import { RouteTable } from './route-table';
import { type Overlay, ScreenContext } from './screen-context';
import type { Destination } from './typed-route';

/** Which locations there are, and the rules that hold for all of them. */
export interface Ways {
  readonly routes: readonly PageRoute[];
  /** Another location in place of the one that is being entered. */
  readonly redirect?: (location: ParsedLocation) => string | null;
}

export interface PageStackOptions extends Ways {
  readonly container: Container;
  /** Where the app begins. Links from outside wait until it has been left. */
  readonly start: string;
  /** All ways, when `routes` holds no more than the start. What is opened before they are here waits for them. */
  readonly allWays?: Promise<Ways>;
  /** Back was pressed where nothing is left to close. */
  readonly leaveApp?: () => void;
  /** How long a page takes to come and to go; 0 turns motion off. */
  readonly pageMs?: () => number;
}

/** What is to be drawn, from the lowest to the highest. A new object whenever something changed. */
export interface StackView {
  readonly entries: readonly Entry[];
  readonly tab: Tab;
  readonly top: Entry | null;
  readonly covered: ReadonlySet<Entry>;
}

const MOST_REDIRECTS = 5;
/** Quick to answer the finger, calm to arrive. */
const PAGE_CURVE = cubicBezier(0.2, 0.7, 0.2, 1);

export class PageStack {
  readonly container: Container;
  /** For code that belongs to no screen. */
  readonly screen = new ScreenContext(this, null);
  private table: RouteTable;
  private redirect: Ways['redirect'];
  /** Ends when all ways are here; null from then on. */
  private waysToCome: Promise<void> | null = null;
  private readonly code = new SingleFlight<PageRoute>();
  private readonly loaded = new Map<PageRoute, PageComponent>();
  private readonly listeners = new Set<() => void>();
  /** In drawing order; what belongs to the tabs lies between the shell and whatever covers it. */
  private entries: readonly Entry[] = [];
  private tab: Tab = 0;
  private pendingLink: Destination | null = null;
  private snapshot: StackView | null = null;

  constructor(private readonly options: PageStackOptions) {
    this.container = options.container;
    this.table = new RouteTable(options.routes);
    this.redirect = options.redirect;
    this.go(options.start);
    for (const entry of this.entries) entry.progress.set(1);
    this.waysToCome =
      options.allWays?.then(({ routes, redirect }) => {
        this.table = new RouteTable(routes);
        this.redirect = redirect;
        this.waysToCome = null;
      }) ?? null;
  }

  // ── looking ───────────────────────────────────────────────────────────────────────────────────────────────────

  get view(): StackView {
    this.snapshot ??= {
      entries: this.entries,
      tab: this.tab,
      top: this.open.at(-1) ?? null,
      covered: this.findCovered(),
    };
    return this.snapshot;
  }

  subscribe = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

  /** The location of the highest page that has one. */
  get location(): ParsedLocation {
    const page = this.open.findLast((entry) => entry.location);
    return page?.location ?? (parseLocation(this.options.start) as ParsedLocation);
  }

  /**
   * The pages that back leads through, lowest first, each with the location shown for it. What back would close over the
   * lowest one counts among them: a browser that has nothing left to go back to leaves the app.
   */
  get pages(): readonly { readonly key: string; readonly location: string }[] {
    let location = this.options.start;
    return this.open.flatMap((entry, at, open) => {
      const below = open[at - 1];
      if (entry.kind !== 'page' && !(below && this.isLowest(below))) return [];
      location = entry.location?.text ?? location;
      // While the app starts, its address stays the one that it was opened with.
      const page = { key: entry.key, location: (this.isAtStart && this.pendingLink?.location) || location };
      const isGuarded = this.isLowest(entry) && entry.guards.length > 0;
      return isGuarded ? [page, { ...page, key: `${entry.key} guarded` }] : [page];
    });
  }

  has(entry: Entry): boolean {
    return !entry.isLeaving && this.entries.includes(entry);
  }

  isCovered(entry: Entry): boolean {
    return this.view.covered.has(entry);
  }

  /** The page that the app began with hasn't been left yet, whatever lies over it. */
  get isAtStart(): boolean {
    const lowest = this.entries.find((entry) => !entry.isLeaving);
    return !lowest || lowest.location?.path === this.options.start;
  }

  /** Nothing is beneath it to come back to. */
  isLowest(entry: Entry): boolean {
    if (entry.kind === 'shell' || this.isTabPage(entry)) return true;
    return this.entries.find((other) => !other.isLeaving) === entry;
  }

  /** Something is open that back would close. */
  get canPop(): boolean {
    const top = this.open.at(-1);
    return top !== undefined && !this.isLowest(top);
  }

  // ── opening ───────────────────────────────────────────────────────────────────────────────────────────────────

  /** Puts a page on top. A tab is opened in the main shell instead, if the pages over that may be left. */
  push<R = unknown>(destination: string | Destination<R>): Promise<R | undefined> {
    if (this.waysToCome) return this.waysToCome.then(() => this.push(destination));
    const target = this.resolve(destination);
    if (target.route?.tab !== undefined) return this.goIfLeft(destination).then(() => undefined);
    if (this.leadsBack(target)) return Promise.resolve(undefined);
    const page = this.makePage(target);
    this.put(page, this.rivalOf(page));
    return page.done.promise as Promise<R | undefined>;
  }

  /** Puts a page without a location on top. */
  pushPage<R = unknown>(draw: Drawing): Promise<R | undefined> {
    const page = this.make({ kind: 'page', tab: null, draw, ...this.pageTimes() });
    this.put(page, []);
    return page.done.promise as Promise<R | undefined>;
  }

  /** Makes the stack anew from a location, with the main shell beneath unless the page stands alone. */
  go(destination: string | Destination): void {
    if (this.waysToCome) return void this.waysToCome.then(() => this.go(destination));
    const target = this.resolve(destination);
    const wasAtStart = this.isAtStart;
    if (target.route?.tab !== undefined) this.goToTab(target.route.tab);
    else {
      const page = this.makePage(target);
      if (!target.route?.alone && !this.shell) this.openShell(0);
      this.put(page, this.endedBy(target.route));
    }
    if (wasAtStart && !this.isAtStart) this.openPendingLink();
  }

  /** Does the same at the user's wish: each screen that this takes away is asked first, the highest before the others. */
  private async goIfLeft(destination: string | Destination): Promise<void> {
    const ended = this.endedBy(this.resolve(destination).route).toReversed();
    await this.ask(ended, true, () => this.go(destination));
  }

  /** Puts a page in the place of the highest one; its opener now waits for the new page. */
  replace(destination: string | Destination): void {
    if (this.waysToCome) return void this.waysToCome.then(() => this.replace(destination));
    const target = this.resolve(destination);
    if (target.route?.tab !== undefined) return this.go(destination);
    const old = this.open.findLast((entry) => entry.kind === 'page' && entry.tab === null);
    if (!old) return void this.push(destination);
    const wasAtStart = this.isAtStart;
    const page = this.makePage(target);
    if (!target.route?.alone && !this.shell) this.openShell(0);
    const waiting = old.done;
    old.done = page.done;
    page.done = waiting;
    this.put(page, [...this.withOverlays(old), ...this.rivalOf(page)]);
    if (wasAtStart && !this.isAtStart) this.openPendingLink();
  }

  /** Goes home (or to another location) and opens a page from there: one step that outlives its caller. */
  goThenPush<R = unknown>(home: string | Destination, then: string | Destination<R>): Promise<R | undefined> {
    this.go(home);
    return this.push(then);
  }

  openOverlay(overlay: Overlay, opener: Entry | null): Promise<unknown> {
    const owner = opener?.owner ?? opener ?? this.open.findLast((entry) => entry.kind === 'page') ?? null;
    if (!owner || !this.has(owner)) return Promise.resolve(undefined);
    const entry = this.make({ kind: 'overlay', tab: owner.tab, owner, ...overlay });
    const below = this.entries.findLastIndex(
      (other) => other === owner || other.owner === owner || (owner.kind === 'shell' && other.tab !== null),
    );
    this.entries = this.entries.toSpliced(below + 1, 0, entry);
    this.changed();
    this.enter(entry, []);
    return entry.done.promise;
  }

  /**
   * A link that comes from outside the app. It waits while the app is still starting. Ends when the user has decided
   * whether to follow it, if they would lose something.
   */
  async openLink(destination: string | Destination): Promise<void> {
    const link = typeof destination === 'string' ? { location: destination } : destination;
    if (this.isAtStart) this.pendingLink = link;
    else if (!this.leadsBack(this.resolve(link))) await this.goIfLeft(link);
  }

  /** Fetches a page's code ahead of a push, as soon as a finger touches what leads there. */
  prepare(location: string): void {
    const parsed = parseLocation(location);
    const route = parsed && this.table.find(parsed);
    if (route) this.load(route).catch(() => {});
  }

  load(route: PageRoute): Promise<PageComponent> {
    const ready = this.loaded.get(route);
    if (ready) return Promise.resolve(ready);
    return this.code.run(route, async () => {
      const component = await fetchCode(route.load);
      this.loaded.set(route, component);
      return component;
    });
  }

  /** The code of a page if it is here already. */
  loadedPage(route: PageRoute): PageComponent | null {
    return this.loaded.get(route) ?? null;
  }

  selectTab(tab: Tab): void {
    if (this.shell) this.goToTab(tab);
  }

  /** Builds the page of a tab anew, and drops what was open over it. */
  resetTab(tab: Tab): void {
    if (!this.shell) return;
    const old = this.entries.filter((entry) => entry.tab === tab);
    this.take(old);
    if (old.length > 0) this.openTab(tab);
    this.changed();
  }

  /** Runs the redirects for the current location again, after something that they depend on has changed. */
  refresh(): void {
    const page = this.open.findLast((entry) => entry.location);
    if (!page?.location) return;
    const { location } = this.resolve({ location: page.location.text, extra: page.extra });
    if (location.text !== page.location.text) this.go(location.text);
  }

  // ── closing ───────────────────────────────────────────────────────────────────────────────────────────────────

  /** Closes the highest entry without asking it. False when nothing is left to close. */
  pop(result?: unknown): boolean {
    const top = this.open.at(-1);
    if (!top || this.isLowest(top)) return false;
    this.remove(top, result);
    return true;
  }

  /**
   * A press on back, wherever it comes from: the highest entry is asked, then closed; where nothing is left to
   * close, the app is left. Answers whether something was closed.
   */
  async back(): Promise<boolean> {
    const top = this.open.at(-1);
    if (!top) return false;
    let isClosed = false;
    const close = () => {
      isClosed = !this.isLowest(top);
      if (isClosed) this.remove(top);
      else this.options.leaveApp?.();
    };
    await this.ask([top], false, close);
    return isClosed;
  }

  /** Asks one screen after the other whether it may go, and goes on as soon as all have agreed. */
  private async ask(screens: readonly Entry[], aboutLoss: boolean, goOn: () => void): Promise<void> {
    for (const entry of screens) {
      const guards = entry.guards.filter(({ guardsLoss }) => guardsLoss || !aboutLoss);
      if (!guards[0] || !this.has(entry)) continue;
      if (entry.isAsking) return;
      entry.isAsking = true;
      try {
        for (const { mayGo } of guards.toReversed()) {
          // The asked one may close by itself meanwhile. Only where the question stood still counts.
          const top = this.open.at(-1) ?? entry;
          const answer = mayGo(top.screen);
          if (!(typeof answer === 'boolean' ? answer : await answer) || !this.has(top)) return;
        }
      } finally {
        entry.isAsking = false;
      }
    }
    goOn();
  }

  /** Takes one entry away, a page with its overlays, whatever lies above. */
  remove(entry: Entry, result?: unknown): void {
    if (!this.has(entry) || this.isLowest(entry)) return;
    entry.done.resolve(result);
    this.withdraw(this.withOverlays(entry));
  }

  /** Closes all that lies above a page. */
  closeAbove(entry: Entry): void {
    const open = this.open;
    const at = open.indexOf(entry);
    if (at >= 0) this.withdraw(open.slice(at + 1).filter((above) => !this.isTabPage(above)));
  }

  /** A finger holds a page somewhere between gone and there. */
  drag(entry: Entry, progress: number): void {
    const wasThere = entry.progress.value === 1;
    entry.isHeld = true;
    entry.progress.set(Math.min(1, Math.max(0, progress)));
    if (wasThere) this.changed();
  }

  /** The finger has let go: the page is closed from where it is, or comes back. */
  endDrag(entry: Entry, close: boolean): void {
    entry.isHeld = false;
    if (close) this.remove(entry);
    if (this.has(entry)) this.enter(entry, [], entry.enterMs * (1 - entry.progress.value));
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  /** What is in the stack and can be reached by going back, lowest first. */
  private get open(): readonly Entry[] {
    return this.entries.filter((entry) => !entry.isLeaving && (entry.tab === null || entry.tab === this.tab));
  }

  private get shell(): Entry | undefined {
    return this.entries.find((entry) => entry.kind === 'shell' && !entry.isLeaving);
  }

  private isTabPage(entry: Entry): boolean {
    return entry.kind === 'page' && entry.tab !== null;
  }

  /** What a new beginning takes away: all but the main shell and its tabs, and those too for a page that stands alone. */
  private endedBy(route: PageRoute | null = null): Entry[] {
    const stays = (entry: Entry) => !route?.alone && (entry === this.shell || this.isTabPage(entry));
    return this.entries.filter((entry) => !entry.isLeaving && !stays(entry));
  }

  private withOverlays(page: Entry): Entry[] {
    return this.entries.filter((entry) => entry === page || entry.owner === page);
  }

  private rivalOf(page: Entry): Entry[] {
    const name = page.route?.onlyOne;
    const rival = name && this.entries.find((entry) => !entry.isLeaving && entry.route?.onlyOne === name);
    return rival ? this.withOverlays(rival) : [];
  }

  /** Follows the redirects. A location that leads nowhere has no route: the error page is shown for it. */
  private resolve(destination: string | Destination): Target {
    const { location: text, extra } =
      typeof destination === 'string' ? { location: destination } : destination;
    const nowhere = (at: string): Target => ({
      location: unreadable(at),
      route: null,
      params: null,
      extra: undefined,
    });
    let at = text;
    for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
      const location = parseLocation(at);
      if (!location) return nowhere(at);
      const elsewhere = this.redirect?.(location);
      if (elsewhere && elsewhere !== at) {
        at = elsewhere;
        continue;
      }
      const route = this.table.find(location);
      if (!route) return { ...nowhere(at), location };
      const ownExtra = at === text ? extra : undefined;
      const onward = route.redirect?.({ location, container: this.container, extra: ownExtra });
      if (onward && onward !== at) {
        at = onward;
        continue;
      }
      const params = route.route.read(location);
      if (params === null || (route.needsExtra && ownExtra === undefined))
        return { ...nowhere(at), location };
      return { location, route, params, extra: ownExtra, isRedirected: at !== text };
    }
    return nowhere(at);
  }

  private pageTimes(): Pick<EntryContent, 'enterMs' | 'exitMs' | 'curve'> {
    const ms = this.options.pageMs?.() ?? 300;
    return { enterMs: ms, exitMs: ms, curve: PAGE_CURVE };
  }

  private make(content: EntryContent): Entry {
    return new Entry(content, (entry) => new ScreenContext(this, entry));
  }

  private makePage(target: Target, tab: Tab | null = null): Entry {
    if (target.route) this.load(target.route).catch(() => {});
    return this.make({ kind: 'page', tab, ...target, ...this.pageTimes() });
  }

  /** Puts a page on top; what it takes the place of goes when it has arrived. */
  private put(page: Entry, replaced: readonly Entry[]): void {
    const going = replaced.filter((entry) => !entry.isLeaving);
    for (const entry of going) this.leave(entry);
    this.entries = [...this.entries, page];
    this.changed();
    this.enter(page, going);
  }

  private enter(entry: Entry, replaced: readonly Entry[], ms = entry.enterMs): void {
    entry.progress.animateTo(1, ms, entry.curve).then(() => {
      this.take(replaced);
      this.changed();
    });
  }

  /** Takes several away as one: the highest page among them goes visibly if nothing hides it, the others at once. */
  private withdraw(going: readonly Entry[]): void {
    const last = going.findLast((entry) => entry.kind === 'page') ?? going.at(-1);
    if (!last) return;
    const isSeen = going.some((entry) => entry === this.open.at(-1));
    this.take(going.filter((entry) => entry !== last || !isSeen));
    if (isSeen) {
      this.leave(last);
      last.progress.animateTo(0, last.exitMs * last.progress.value, last.curve).then(() => {
        this.take([last]);
        this.changed();
      });
    }
    this.changed();
  }

  private leave(entry: Entry): void {
    entry.isLeaving = true;
    entry.done.resolve(undefined);
  }

  private take(gone: readonly Entry[]): void {
    if (gone.length === 0) return;
    for (const entry of gone) this.leave(entry);
    this.entries = this.entries.filter((entry) => !gone.includes(entry));
  }

  private goToTab(tab: Tab): void {
    if (!this.shell) this.openShell(tab);
    this.tab = tab;
    this.openTab(tab);
    this.withdraw(this.endedBy());
    this.changed();
  }

  /** Puts the main shell at the bottom, beneath everything. */
  private openShell(tab: Tab): void {
    const shell = this.make({ kind: 'shell', tab: null, enterMs: 0, exitMs: 0 });
    shell.progress.set(1);
    this.entries = [shell, ...this.entries.filter((entry) => entry.tab === null)];
    this.tab = tab;
    this.openTab(tab);
  }

  /** A tab's page is built on the first visit and stays. */
  private openTab(tab: Tab): void {
    if (this.entries.some((entry) => this.isTabPage(entry) && entry.tab === tab)) return;
    const route = this.table.ofTab(tab);
    if (!route) throw new Error(`No page for tab ${tab}`);
    const location = parseLocation(route.route.pattern) as ParsedLocation;
    const page = this.makePage({ location, route, params: {}, extra: undefined }, tab);
    page.progress.set(1);
    const below = this.entries.findLastIndex((entry) => entry.kind === 'shell' || entry.tab !== null);
    this.entries = this.entries.toSpliced(below + 1, 0, page);
  }

  private openPendingLink(): void {
    const link = this.pendingLink;
    this.pendingLink = null;
    if (link) void this.openLink(link);
  }

  /**
   * A redirect to the page that is shown opens it no second time. Nor does one to a page of which there is only one: it
   * takes away what lies above that.
   */
  private leadsBack({ isRedirected, location, route }: Target): boolean {
    const pages = this.open.filter(({ kind }) => kind === 'page').toReversed();
    const at = pages.findIndex((page) => page.location?.text === location.text);
    if (!isRedirected || at < 0 || (at > 0 && !route?.onlyOne)) return false;
    if (at > 0) void this.ask(pages.slice(0, at), true, () => this.closeAbove(pages[at] as Entry));
    return true;
  }

  /** Pages beneath one that has fully arrived, and those of other tabs. */
  private findCovered(): ReadonlySet<Entry> {
    const covered = new Set<Entry>();
    let isOpen = true;
    for (const entry of this.entries.toReversed()) {
      const elsewhere = entry.tab !== null && entry.tab !== this.tab;
      if (!isOpen || elsewhere) covered.add(entry);
      else if (entry.kind === 'page' && entry.tab === null && !entry.isLeaving && entry.progress.value === 1)
        isOpen = false;
    }
    return covered;
  }

  /** Tells all who look; a screen calls it for its guards. */
  changed(): void {
    this.snapshot = null;
    for (const tell of [...this.listeners]) tell();
  }
}

interface Target {
  readonly location: ParsedLocation;
  readonly route: PageRoute | null;
  readonly params: unknown;
  readonly extra: unknown;
  readonly isRedirected?: boolean;
}

/** Stands for a text that is no location, so that the error page can name it. */
function unreadable(text: string): ParsedLocation {
  return { text, path: text, segments: [], query: new Map() };
}
