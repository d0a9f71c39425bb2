// biome-ignore-all lint/suspicious/noExplicitAny: the container holds providers of every type side by side.
/**
 * The state container: everything long-lived and everything that two parts of the app share is made here, on first
 * use, and let go when nobody needs it any more.
 *
 * What it promises:
 * - A write wakes exactly those who watch the value, or the selected part of it that changed, and costs the same
 *   whatever else is watched.
 * - Nobody ever sees a half-new state: what depends on a changed value is first marked, then built again on demand,
 *   and only then are listeners told.
 * - Nothing is released at count zero, always at least a task later, since a page change unmounts before it mounts.
 * - A late answer of a replaced build changes nothing.
 */
import { type Cancel, clock } from '../async/clock';
import { type Deferred, deferred } from '../async/deferred';
import { NetworkException } from '../network/network-exception';
import type { AsyncValue } from './async-value';
import { type AnyProvider, isSameProvider, type Provider, type ProviderOptions, type Ref } from './provider';

/** A provider was written while another one was being built. Such a write would change what the build just read. */
export class ProviderBuildModifyError extends Error {
  override readonly name = 'ProviderBuildModifyError';
  constructor(written: string, building: string) {
    super(`${written} was modified while ${building} was building`);
  }
}

export interface Listening {
  /** Also tells the value that stands now, at once. */
  readonly immediate?: boolean;
}

/** Puts something else in a provider's place when the container is made: the door for start-up and for tests. */
export interface Override {
  readonly provider: AnyProvider;
  readonly build: (ref: Ref<any>) => unknown;
}

export function override<V>(provider: Provider<V, unknown>, build: (ref: Ref<V>) => V): Override {
  return { provider, build };
}

export interface ContainerOptions {
  readonly overrides?: readonly Override[];
  /** The signed-in user's id. When it changes, everything account-wide is dropped before anybody is told. */
  readonly account?: Provider<string | null, unknown>;
  /** The running visit to a live room: the same for everything visit-wide. A visit ends with its account. */
  readonly visit?: Provider<unknown, unknown>;
  /** A listener or a build that nobody waits for failed. */
  readonly onError?: (error: unknown) => void;
}

/** Builds that run now, of all containers. */
let runningBuilds = 0;

/** Whoever asks stands in the middle of a build, where no provider may be written. */
export const isBuildingProviders = () => runningBuilds > 0;

const same = (value: unknown) => value;

/** Between its first reading in a render and its mounting a component may take this long. */
const RENDER_GRACE_MS = 3000;
/** So many rounds of listeners that write can only be a circle. */
const MOST_ROUNDS = 10_000;

/** One provider's place in the container. */
interface Entry {
  readonly provider: AnyProvider;
  build: Build | null;
  value: unknown;
  object: unknown;
  /** What the last build threw. */
  failure: { readonly error: unknown } | null;
  /** Something that this entry depends on may have changed. */
  stale: boolean;
  /** The next look builds it again, whatever it depends on. */
  discarded: boolean;
  /** What another account or visit has left hands no old value on. */
  forgetful: boolean;
  readonly watchers: Set<Edge>;
  readonly holders: Set<Edge>;
  readonly listeners: Set<Listener>;
  holds: number;
  /** How long it may wait unneeded and until when; -1 while it is needed. */
  releaseIn: number;
  releaseAt: number;
  waiters: Deferred<unknown>[];
}

/** One dependency of a build. */
interface Edge {
  readonly from: Entry;
  readonly owner: Entry;
  readonly select: (value: unknown) => unknown;
  /** Nothing equals what it is until something has been seen. */
  seen: unknown;
  readonly objectOnly: boolean;
}

/** Who is signed in, or which visit runs: what is kept for it ends when `id` changes. */
interface Owner {
  readonly entry: Entry;
  id: unknown;
}

interface Listener {
  readonly look: (entry: Entry) => unknown;
  readonly tell: (next: unknown, previous: unknown) => void;
  seen: unknown;
}

export class Container {
  private readonly entries = new Map<unknown, Entry>();
  private readonly families = new Map<object, Map<unknown, Entry>>();
  private readonly building: Entry[] = [];
  private settling = 0;
  /** What fresh objects start as soon as everything that was looked at stands. */
  private starts: (() => void)[] = [];
  /** Entries that listeners must hear of when the current change is complete. */
  private changed = new Set<Entry>();
  private holdingBack = 0;
  private telling = false;
  private readonly releases = new Map<number, { readonly entries: Set<Entry>; cancel: Cancel }>();
  private readonly account: Owner | null;
  private readonly visit: Owner | null;
  /** Counts builds, so that what was made last can end first. */
  private made = 0;
  private closed = false;

  constructor(private readonly options: ContainerOptions = {}) {
    this.account = this.follow(options.account);
    this.visit = this.follow(options.visit);
  }

  /** The value now. Without a watcher the object is let go again soon after. */
  read<V>(provider: Provider<V, unknown>): V {
    return this.look(provider).value as V;
  }

  /** The object now. Ask again each time rather than keep it, unless a build holds it with `ref.handle`. */
  handle<O>(provider: Provider<any, O>): O {
    return this.look(provider).object as O;
  }

  exists(provider: AnyProvider): boolean {
    return stands(this.find(provider));
  }

  /** The value if there is one; never makes one. */
  peek<V>(provider: Provider<V, unknown>): V | undefined {
    const entry = this.find(provider);
    if (!stands(entry)) return undefined;
    this.settle(entry);
    return entry.failure ? undefined : (entry.value as V);
  }

  /** Builds afresh: at once when watched, else with the next reading. An asynchronous value keeps its old data. */
  invalidate(provider: AnyProvider): void {
    const entry = this.find(provider);
    if (entry?.build) this.change(() => this.discard(entry));
  }

  /** Builds afresh and waits for what comes of it. */
  refresh<T>(provider: Provider<AsyncValue<T>, unknown>): Promise<T> {
    this.invalidate(provider);
    return this.future(provider);
  }

  /**
   * The data, or the error, of the newest build, however many are started before one ends. Whoever waits for what is a
   * user's own hears of nobody else's: it fails as cancelled when that user leaves.
   */
  future<T>(provider: Provider<AsyncValue<T>, unknown>): Promise<T> {
    const entry = this.look(provider);
    const value = entry.value as AsyncValue<T>;
    if (value.status === 'data') return Promise.resolve(value.data);
    if (value.status === 'error') return Promise.reject(value.error);
    const waiter = deferred<unknown>();
    entry.waiters.push(waiter);
    entry.holds++;
    entry.releaseIn = -1;
    return waiter.promise.finally(() => this.letGo(entry)) as Promise<T>;
  }

  /** The same for who wants it now: a failure from before is no answer, so that it is built afresh. */
  ask<T>(provider: Provider<AsyncValue<T>, unknown>): Promise<T> {
    return this.peek(provider)?.status === 'error' ? this.refresh(provider) : this.future(provider);
  }

  /** Tells every change of the value. Answers how to stop. */
  listen<V>(
    provider: Provider<V, unknown>,
    tell: (next: V, previous: V | undefined) => void,
    how?: Listening,
  ): () => void;
  /** Tells every change of what `select` takes of the value. */
  listen<V, S>(
    provider: Provider<V, unknown>,
    select: (value: V) => S,
    tell: (next: S, previous: S | undefined) => void,
    how?: Listening,
  ): () => void;
  listen(provider: AnyProvider, first: unknown, second?: unknown, third?: Listening): () => void {
    const selects = typeof second === 'function';
    const select = (selects ? first : same) as (value: unknown) => unknown;
    const tell = (selects ? second : first) as Listener['tell'];
    const how = (selects ? third : second) as Listening | undefined;
    return this.listenTo(provider, (entry) => select(entry.value), tell, how);
  }

  /** Tells every change of the object, which a change of its value is not. */
  listenHandle<O>(provider: Provider<any, O>, tell: (next: O) => void): () => void {
    return this.listenTo(provider, (entry) => entry.object, tell as Listener['tell']);
  }

  /** Several writes that listeners see as one. */
  batch<T>(write: () => T): T {
    return this.change(write);
  }

  /** For the React binding: a component that is being drawn has no subscription yet, so the object waits for it. */
  readWhileRendering<V>(provider: Provider<V, unknown>): V {
    return this.look(provider, RENDER_GRACE_MS).value as V;
  }

  /** Ends everything that lives here. */
  dispose(): void {
    this.closed = true;
    for (const release of this.releases.values()) release.cancel();
    for (const entry of lastMadeFirst(this.everyEntry())) this.endBuild(entry);
    this.entries.clear();
    this.families.clear();
  }

  /** How many providers have an object now. */
  get size(): number {
    let size = 0;
    for (const _ of this.everyEntry()) size++;
    return size;
  }

  private listenTo(
    provider: AnyProvider,
    look: Listener['look'],
    tell: Listener['tell'],
    how?: Listening,
  ): () => void {
    const entry = this.entry(provider);
    this.settle(entry);
    const listener: Listener = { look, tell, seen: entry.failure ? undefined : look(entry) };
    const stop = () => {
      if (entry.listeners.delete(listener)) this.releaseLater(entry);
    };
    entry.listeners.add(listener);
    entry.releaseIn = -1;
    if (entry.failure) this.report(entry.failure.error);
    else if (how?.immediate) {
      try {
        tell(listener.seen, undefined);
      } catch (error) {
        stop();
        throw error;
      }
    }
    return stop;
  }

  // ── building ──────────────────────────────────────────────────────────────────────────────────────────────────

  private look(provider: AnyProvider, grace = 0): Entry {
    const entry = this.entry(provider);
    this.settle(entry);
    this.releaseLater(entry, grace);
    if (entry.failure) throw entry.failure.error;
    return entry;
  }

  private find(provider: AnyProvider): Entry | undefined {
    return provider.family
      ? this.families.get(provider.family)?.get(provider.key)
      : this.entries.get(provider);
  }

  private entry(provider: AnyProvider): Entry {
    const found = this.find(provider);
    if (found) return found;
    const entry: Entry = {
      provider,
      build: null,
      value: undefined,
      object: undefined,
      failure: null,
      stale: true,
      discarded: true,
      forgetful: false,
      watchers: new Set(),
      holders: new Set(),
      listeners: new Set(),
      holds: 0,
      releaseIn: -1,
      releaseAt: 0,
      waiters: [],
    };
    if (provider.family) {
      let members = this.families.get(provider.family);
      if (!members) {
        members = new Map();
        this.families.set(provider.family, members);
      }
      members.set(provider.key, entry);
    } else {
      this.entries.set(provider, entry);
    }
    return entry;
  }

  private *everyEntry(): Iterable<Entry> {
    yield* this.entries.values();
    for (const members of this.families.values()) yield* members.values();
  }

  /** Makes sure that the entry's value follows from what it depends on. */
  private settle(entry: Entry): void {
    if (this.building.includes(entry)) throw new Error(`${entry.provider.name} depends on itself`);
    if (!entry.stale) return;
    this.settling++;
    try {
      if (entry.discarded || entry.build?.edges.some((edge) => this.hasMoved(edge))) this.rebuild(entry);
      else entry.stale = false;
    } finally {
      if (--this.settling === 0) this.startAll();
    }
  }

  private hasMoved(edge: Edge): boolean {
    const { from, objectOnly, seen } = edge;
    this.settle(from);
    if (from.failure) return true;
    return objectOnly ? !Object.is(from.object, seen) : !isStillSeen(edge, from.value);
  }

  private rebuild(entry: Entry): void {
    const previous = entry.forgetful ? undefined : entry.value;
    this.endBuild(entry);
    const build = new Build(this, entry, previous);
    entry.build = build;
    entry.stale = false;
    entry.discarded = false;
    entry.forgetful = false;
    this.building.push(entry);
    runningBuilds++;
    try {
      const replaced = this.options.overrides?.find(({ provider }) =>
        isSameProvider(provider, entry.provider),
      );
      if (replaced) {
        entry.value = replaced.build(build);
        entry.object = entry.value;
      } else {
        const built = entry.provider.build(build);
        entry.value = built.value;
        entry.object = built.object;
        const { start } = built;
        if (start) this.starts.push(() => entry.build === build && start());
      }
      entry.failure = null;
    } catch (error) {
      entry.failure = { error };
    } finally {
      runningBuilds--;
      this.building.pop();
      build.made = ++this.made;
    }
    if (entry.waiters.length > 0) this.answer(entry);
  }

  private startAll(): void {
    if (this.starts.length === 0) return;
    const starts = this.starts;
    this.starts = [];
    for (const start of starts) {
      try {
        start();
      } catch (error) {
        this.report(error);
      }
    }
  }

  private endBuild(entry: Entry): void {
    const build = entry.build;
    entry.build = null;
    if (!build) return;
    for (const edge of build.edges) {
      (edge.objectOnly ? edge.from.holders : edge.from.watchers).delete(edge);
      this.releaseLater(edge.from);
    }
    build.end((error) => this.report(error));
  }

  /** For builds: notes a dependency and answers what it gives. One that failed counts too: it may recover. */
  depend(
    build: Build,
    provider: AnyProvider,
    select: (value: unknown) => unknown,
    objectOnly: boolean,
  ): unknown {
    const from = this.entry(provider);
    this.settle(from);
    const edge: Edge = { from, owner: build.entry, select, objectOnly, seen: Symbol() };
    build.edges.push(edge);
    (objectOnly ? from.holders : from.watchers).add(edge);
    from.releaseIn = -1;
    if (from.failure) throw from.failure.error;
    edge.seen = objectOnly ? from.object : select(from.value);
    return edge.seen;
  }

  // ── changing ──────────────────────────────────────────────────────────────────────────────────────────────────

  /** For builds: writes the entry's value, unless the build no longer counts. */
  write(entry: Entry, build: Build, change: (value: unknown) => unknown): void {
    if (this.closed || entry.build !== build) return;
    const inBuild = this.building.at(-1);
    if (inBuild) throw new ProviderBuildModifyError(entry.provider.name, inBuild.provider.name);
    this.settle(entry);
    if (entry.build !== build) return;
    const next = change(entry.value);
    if (Object.is(next, entry.value)) return;
    entry.value = next;
    if (entry.waiters.length > 0) this.answer(entry);
    if (entry.watchers.size === 0 && entry.listeners.size === 0) return;
    this.change(() => {
      if (entry.listeners.size > 0) this.changed.add(entry);
      for (const edge of entry.watchers) {
        if (!isStillSeen(edge, next)) this.mark(edge.owner);
      }
    });
  }

  private answer(entry: Entry): void {
    const value = entry.value as AsyncValue<unknown>;
    if (!entry.failure && value.status === 'loading') return;
    const waiters = entry.waiters;
    entry.waiters = [];
    for (const waiter of waiters) {
      if (entry.failure) waiter.reject(entry.failure.error);
      else if (value.status === 'data') waiter.resolve(value.data);
      else waiter.reject(value.error);
    }
  }

  private mark(entry: Entry): void {
    if (entry.stale) return;
    entry.stale = true;
    if (entry.listeners.size > 0 || entry.waiters.length > 0) this.changed.add(entry);
    for (const edge of entry.watchers) this.mark(edge.owner);
    for (const edge of entry.holders) this.mark(edge.owner);
  }

  private discard(entry: Entry): void {
    entry.discarded = true;
    this.mark(entry);
  }

  private change<T>(write: () => T): T {
    this.holdingBack++;
    try {
      return write();
    } finally {
      if (this.holdingBack === 1) this.followOwners();
      if (--this.holdingBack === 0 && !this.telling) this.tellAll();
    }
  }

  private tellAll(): void {
    this.telling = true;
    try {
      for (let round = 0; this.changed.size > 0; round++) {
        if (round > MOST_ROUNDS) throw new Error('Listeners keep changing what they listen to');
        const changed = this.changed;
        this.changed = new Set();
        for (const entry of changed) this.tell(entry);
      }
    } finally {
      this.telling = false;
      this.changed.clear();
    }
  }

  private tell(entry: Entry): void {
    this.settle(entry);
    if (entry.failure) return this.report(entry.failure.error);
    // A snapshot: who subscribes again while being told must not be told twice.
    for (const listener of [...entry.listeners]) {
      if (!entry.listeners.has(listener)) continue;
      try {
        const next = listener.look(entry);
        if (Object.is(next, listener.seen)) continue;
        const previous = listener.seen;
        listener.seen = next;
        listener.tell(next, previous);
      } catch (error) {
        this.report(error);
      }
    }
  }

  private follow(provider: ContainerOptions['visit']): Owner | null {
    if (!provider) return null;
    this.listen(provider, () => {});
    const entry = this.entry(provider);
    return { entry, id: entry.value };
  }

  /** Ends what belongs to the last account or visit, before anybody hears of the new one. */
  private followOwners(): void {
    const last = this.account?.id;
    if (this.hasMovedOn(this.account)) {
      if (last !== null) this.forgetLastUser();
      this.endOwned(['account', 'visit']);
    }
    if (this.hasMovedOn(this.visit)) this.endOwned(['visit']);
  }

  private hasMovedOn(owner: Owner | null): boolean {
    if (!owner) return false;
    this.settle(owner.entry);
    if (Object.is(owner.entry.value, owner.id)) return false;
    owner.id = owner.entry.value;
    return true;
  }

  /**
   * Whoever watches who is signed in begins anew, and shows nothing of the last user until there is something newer. What
   * a guest has seen stays.
   */
  private forgetLastUser(): void {
    const { entry } = this.account as Owner;
    for (const edge of entry.watchers) {
      if (isStillSeen(edge, entry.value)) continue;
      edge.owner.forgetful = true;
      sendAway(edge.owner);
    }
    for (const entry of this.everyEntry()) if (ownerOf(entry) === 'account') sendAway(entry);
  }

  private endOwned(kept: readonly ProviderOptions['keep'][]): void {
    const owned = lastMadeFirst(this.everyEntry()).filter((entry) => kept.includes(ownerOf(entry)));
    for (const entry of owned) {
      this.endBuild(entry);
      entry.forgetful = true;
      this.discard(entry);
    }
    for (const entry of owned) if (!isNeeded(entry)) this.drop(entry);
  }

  private report(error: unknown): void {
    if (this.options.onError) this.options.onError(error);
    else console.error(error);
  }

  // ── letting go ────────────────────────────────────────────────────────────────────────────────────────────────

  private letGo(entry: Entry): void {
    entry.holds--;
    this.releaseLater(entry);
  }

  private releaseLater(entry: Entry, grace = 0): void {
    if (isKept(entry) || isNeeded(entry) || this.closed) return;
    const wait = Math.max(grace, entry.provider.options.grace ?? 0, entry.releaseIn);
    entry.releaseIn = wait;
    entry.releaseAt = clock.now() + wait;
    const waiting = this.releases.get(wait);
    if (waiting) waiting.entries.add(entry);
    else this.sweepIn(wait, new Set([entry]));
  }

  /** One timer for all that may wait equally long. */
  private sweepIn(wait: number, entries: Set<Entry>): void {
    const cancel = clock.after(wait, () => {
      this.releases.delete(wait);
      const now = clock.now();
      const early = new Set<Entry>();
      for (const entry of entries) {
        if (entry.releaseIn !== wait || isKept(entry) || isNeeded(entry)) continue;
        const left = entry.releaseAt - now;
        // More than the whole wait is left only when the clock has been set back meanwhile.
        if (left > 0 && left <= wait) early.add(entry);
        else this.drop(entry);
      }
      if (early.size === 0) return;
      const next = this.releases.get(wait);
      if (next) for (const entry of early) next.entries.add(entry);
      else this.sweepIn(wait, early);
    });
    this.releases.set(wait, { entries, cancel });
  }

  private drop(entry: Entry): void {
    const { family, key } = entry.provider;
    if (family) {
      const members = this.families.get(family);
      if (members?.get(key) !== entry) return;
      members.delete(key);
      if (members.size === 0) this.families.delete(family);
    } else {
      if (this.entries.get(entry.provider) !== entry) return;
      this.entries.delete(entry.provider);
    }
    this.endBuild(entry);
  }
}

/** A selection that fails has changed: whoever made it learns of that by building anew. */
function isStillSeen({ select, seen }: Edge, value: unknown): boolean {
  try {
    return Object.is(select(value), seen);
  } catch {
    return false;
  }
}

/** What was made later may need what was there before it, also while it is cleaned up. */
function lastMadeFirst(entries: Iterable<Entry>): Entry[] {
  return [...entries]
    .filter(({ build }) => build)
    .sort((a, b) => (b.build?.made ?? 0) - (a.build?.made ?? 0));
}

const ownerOf = ({ provider: { options } }: Entry) => options.of ?? options.keep;

function sendAway(entry: Entry): void {
  for (const waiter of entry.waiters.splice(0)) waiter.reject(NetworkException.cancelled());
}

/** Also what has just ended with its account or visit, and is built anew for those who need it. */
function stands(entry: Entry | undefined): entry is Entry {
  return entry !== undefined && (entry.build !== null || isNeeded(entry));
}

/** What has ended with its account or visit is kept no longer. */
function isKept({ provider, build }: Entry): boolean {
  return provider.options.keep !== undefined && build !== null;
}

function isNeeded(entry: Entry): boolean {
  return entry.holds > 0 || entry.listeners.size > 0 || entry.watchers.size > 0 || entry.holders.size > 0;
}

/** One build of one provider: its dependencies, its clean-up and the question whether it still counts. */
class Build implements Ref<any> {
  readonly edges: Edge[] = [];
  made = 0;
  private readonly cleanups: (() => void)[] = [];
  private abort: AbortController | null = null;
  private ended = false;
  /** What a replaced object still sees as its state. */
  private last: any;

  constructor(
    readonly container: Container,
    readonly entry: Entry,
    readonly previous: any,
  ) {}

  watch(provider: AnyProvider, select: (value: any) => unknown = same): any {
    return this.note(provider, select, false);
  }

  handle(provider: AnyProvider): any {
    const isHeld = this.edges.some((edge) => edge.objectOnly && isSameProvider(edge.from.provider, provider));
    return isHeld ? this.container.handle(provider) : this.note(provider, same, true);
  }

  listen(provider: AnyProvider, tell: (next: any, previous: any) => void, how?: Listening): void {
    this.onDispose(this.container.listen(provider, tell, how));
  }

  onDispose(clean: () => void): void {
    if (this.ended) clean();
    else this.cleanups.push(clean);
  }

  get isCurrent(): boolean {
    return !this.ended;
  }

  get signal(): AbortSignal {
    this.abort ??= new AbortController();
    if (this.ended) this.abort.abort();
    return this.abort.signal;
  }

  get value(): any {
    return this.ended ? this.last : this.entry.value;
  }

  set(next: any): void {
    this.container.write(this.entry, this, () => next);
  }

  update(change: (value: any) => any): void {
    this.container.write(this.entry, this, change);
  }

  /** What one clean-up breaks keeps none of the others from its work. */
  end(report: (error: unknown) => void): void {
    this.ended = true;
    this.last = this.entry.value;
    this.abort?.abort();
    for (const clean of this.cleanups.splice(0).reverse()) {
      try {
        clean();
      } catch (error) {
        report(error);
      }
    }
  }

  private note(provider: AnyProvider, select: (value: any) => unknown, objectOnly: boolean): unknown {
    if (this.ended) throw new Error(`${this.entry.provider.name} watches after its build has ended`);
    return this.container.depend(this, provider, select, objectOnly);
  }
}
