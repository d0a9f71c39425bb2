import { AsyncValue } from './async-value';
import type { Container, Listening } from './container';

/**
 * What a build is given: the way to other providers, and its own life. After every wait a build or a command asks
 * `isCurrent`; a write from a build that has been replaced is dropped without a word.
 */
export interface Ref<V = unknown> {
  readonly container: Container;
  /** The value, and a new build of this provider whenever it (or what `select` takes of it) changes. */
  watch<T>(provider: Provider<T, unknown>): T;
  watch<T, S>(provider: Provider<T, unknown>, select: (value: T) => S): S;
  /** The object, kept alive but not watched: a change of its value never rebuilds who only holds it. */
  handle<O>(provider: Provider<unknown, O>): O;
  /** Tells every change until this build ends. */
  listen<T>(
    provider: Provider<T, unknown>,
    tell: (next: T, previous: T | undefined) => void,
    how?: Listening,
  ): void;
  onDispose(clean: () => void): void;
  /** False once this build has been replaced or dropped. */
  readonly isCurrent: boolean;
  /** Aborted when this build has been replaced or dropped. */
  readonly signal: AbortSignal;
  /** The value that an earlier build left; none from one that followed who is signed in, when that user has left. */
  readonly previous: V | undefined;
  /** The newest value; while the build runs there is none of its own yet. */
  readonly value: V;
  set(next: V): void;
  /** Changes the newest value, whoever wrote it. */
  update(change: (value: V) => V): void;
}

/**
 * How long a provider's object lives: while somebody watches or holds it (and `grace` milliseconds more), or from
 * its first use to the end of the run. What is kept may belong to the signed-in account or to the running visit to a
 * live room, and ends when another one takes over. Whatever is written while nobody watches needs to be kept.
 */
export interface ProviderOptions {
  readonly keep?: 'app' | 'account' | 'visit';
  /** It shows what is the account's own, but isn't kept for it: a page that stays open begins anew with another account. */
  readonly of?: 'account';
  readonly grace?: number;
}

/** V is what is watched, O the object that a caller holds; for a plain provider they are the same. */
export interface Provider<V, O = V> {
  readonly name: string;
  readonly options: ProviderOptions;
  build(ref: Ref<V>): Built<V, O>;
  /** Set for a member of a family: members with the same family and key are the same provider. */
  readonly family: object | null;
  readonly key: unknown;
}

// biome-ignore lint/suspicious/noExplicitAny: a provider of whatever type.
export type AnyProvider = Provider<any, any>;

export interface Built<V, O> {
  readonly value: V;
  readonly object: O;
  /** Runs when the value stands and may be written. */
  readonly start?: () => void;
}

/** A build that is given inline: its own value's type follows from what it returns, so `ref` can't name it. */
// biome-ignore lint/suspicious/noExplicitAny: see above.
type InlineRef = Ref<any>;

/** A plain object, a derived value, or a value that its own build keeps current with `ref.set`. */
export function provide<V>(
  name: string,
  build: (ref: InlineRef) => V,
  options: ProviderOptions = {},
): Provider<V> {
  return { name, options, build: plain(build), family: null, key: null };
}

/** A value with commands: what is watched is the controller's state, what is held is the controller. */
export function provideController<S, C extends Controller<S>>(
  name: string,
  create: () => C & Controller<S>,
  options: ProviderOptions = {},
): Provider<StateOf<C>, C> {
  return { name, options, build: controlled(create) as never, family: null, key: null };
}

/** A value that is waited for. */
export function provideAsync<T>(
  name: string,
  build: (ref: InlineRef) => Promise<T>,
  options: ProviderOptions = {},
): Provider<AsyncValue<T>> {
  return { name, options, build: awaited(build), family: null, key: null };
}

export interface FamilyOptions<A> extends ProviderOptions {
  /**
   * What tells members apart. By default equal arguments are one member, objects compared by their fields; give
   * `(argument) => argument` to tell objects apart by identity.
   */
  readonly key?: (argument: A) => unknown;
}

/** One provider for each argument. */
export function provideFamily<A, V>(
  name: string,
  build: (ref: InlineRef, argument: A) => V,
  options: FamilyOptions<A> = {},
): (argument: A) => Provider<V> {
  return members(name, options, (argument) => plain((ref: Ref<V>) => build(ref, argument)));
}

export function provideControllerFamily<A, S, C extends Controller<S>>(
  name: string,
  create: (argument: A) => C & Controller<S>,
  options: FamilyOptions<A> = {},
): (argument: A) => Provider<StateOf<C>, C> {
  return members(name, options, (argument) => controlled(() => create(argument)) as never);
}

export function provideAsyncFamily<A, T>(
  name: string,
  build: (ref: InlineRef, argument: A) => Promise<T>,
  options: FamilyOptions<A> = {},
): (argument: A) => Provider<AsyncValue<T>> {
  return members(name, options, (argument) => awaited((ref: Ref<AsyncValue<T>>) => build(ref, argument)));
}

export function isSameProvider(a: AnyProvider, b: AnyProvider): boolean {
  return a === b || (a.family !== null && a.family === b.family && Object.is(a.key, b.key));
}

/** A provider's state with the commands that change it. A fresh build makes a fresh controller. */
export abstract class Controller<S> {
  // biome-ignore lint/suspicious/noExplicitAny: controllers of every state are made by turns.
  private static refOfNext: Ref<any>;

  /** There from the first field on: `private readonly repository = this.ref.handle(…)`. */
  protected readonly ref: Ref<S> = Controller.refOfNext;

  /** The first state. Watches what the state follows from; runs again, on a fresh controller, when that changes. */
  protected abstract build(): S;

  /** Runs once when the state stands: the place to start work that writes it. */
  protected start(): void {}

  get state(): S {
    return this.ref.value;
  }

  protected set state(next: S) {
    this.ref.set(next);
  }

  protected update(change: (state: S) => S): void {
    this.ref.update(change);
  }

  /** For a record: these of its fields are others now. */
  protected patch(part: S extends object ? Partial<S> : never): void {
    this.update((state) => ({ ...state, ...part }));
  }

  /** For the container alone. */
  static make<S>(create: () => Controller<S>, ref: Ref<S>): Built<S, Controller<S>> {
    // What is handed to a constructor may make others first.
    const outer = Controller.refOfNext;
    Controller.refOfNext = ref;
    try {
      const controller = create();
      return { value: controller.build(), object: controller, start: () => controller.start() };
    } finally {
      Controller.refOfNext = outer;
    }
  }
}

type StateOf<C> = C extends Controller<infer S> ? S : never;

/** A controller whose state has to be loaded first. */
export abstract class AsyncController<T> extends Controller<AsyncValue<T>> {
  protected abstract load(): Promise<T>;

  protected override build(): AsyncValue<T> {
    follow(this.ref, this.load());
    return AsyncValue.loading(this.ref.previous?.data);
  }
}

function plain<V>(build: (ref: Ref<V>) => V) {
  return (ref: Ref<V>): Built<V, V> => {
    const value = build(ref);
    return { value, object: value };
  };
}

function controlled<S, C extends Controller<S>>(create: () => C) {
  return (ref: Ref<S>): Built<S, C> => Controller.make(create, ref) as Built<S, C>;
}

function awaited<T>(build: (ref: Ref<AsyncValue<T>>) => Promise<T>) {
  return (ref: Ref<AsyncValue<T>>): Built<AsyncValue<T>, AsyncValue<T>> => {
    follow(ref, build(ref));
    const value = AsyncValue.loading(ref.previous?.data);
    return { value, object: value };
  };
}

/** Turns the end of the work into the state, if the build that started it still counts. */
function follow<T>(ref: Ref<AsyncValue<T>>, work: Promise<T>): void {
  work.then(
    (data) => ref.set(AsyncValue.data(data)),
    (error) => {
      if (ref.isCurrent) ref.update((now) => AsyncValue.error(error, now.data));
    },
  );
}

function members<A, V, O>(
  name: string,
  options: FamilyOptions<A>,
  build: (argument: A) => (ref: Ref<V>) => Built<V, O>,
): (argument: A) => Provider<V, O> {
  const keyOf = options.key ?? valueKey;
  const family = { name };
  return (argument) => ({ name, options, build: build(argument), family, key: keyOf(argument) });
}

/** Equal for arguments with equal content: primitives are their own key, objects are written out field by field. */
function valueKey(argument: unknown): unknown {
  if (typeof argument !== 'object' || argument === null) return argument;
  return JSON.stringify(argument, (_, value) =>
    value && typeof value === 'object' && !Array.isArray(value)
      ? Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)))
      : value,
  );
}
