/**
 * How one part of the app asks a feature for something without knowing its code.
 *
 * What is asked for is a port: a provider in the file of this folder that is named for the feature that answers. The
 * feature answers in its `connections.ts`, which is found by its name. Its code is fetched when somebody first asks:
 * calls wait for it, and a value is what the port says until it is there.
 *
 *     // shared/ports/gift.ts
 *     export const giftCatalogueProvider = callsPort<GiftCatalogue>('giftCatalogueProvider');
 *     export const waitingGiftsProvider = valuePort('waitingGiftsProvider', 0);
 *
 *     // features/gift/connections.ts
 *     const code = () => import('./data/gift-repository');
 *     export const connections = [
 *       answer(giftCatalogueProvider, code, ({ GiftRepository }, { container }) => new GiftRepository(container)),
 *       answer(waitingGiftsProvider, code, ({ giftsProvider }, ref) => ref.watch(giftsProvider, ({ length }) => length)),
 *     ];
 *
 * In tests a port is overridden like any provider.
 */
import { fetchSurely } from '@/core/async/fetch-surely';
import { type AnyProvider, type Built, type Provider, provide, type Ref } from '@/core/state/provider';

/** A is what the feature has to answer with. */
export interface Port<V, O, A> extends Provider<V, O> {
  /** Only a type. */
  readonly answeredWith?: (answer: A) => void;
}

type Promising = (...given: never[]) => Promise<unknown>;

/** The name of a port for calls. Their code may still have to be fetched, so each answers with a promise. */
type NameOf<T> = (T extends (...given: never[]) => unknown ? T : T[keyof T]) extends Promising
  ? string
  : 'Everything that is called through a port answers with a promise';

/** For an object with methods, or for a function. Where no feature answers, `otherwise` does, or the call fails. */
export function callsPort<T extends object>(name: NameOf<T>, otherwise?: T): Port<T, T, T> {
  return port(name, ({ container }, answer) => {
    const object = callsTo(async () => {
      const provider = await answer();
      return provider ? container.read(provider) : (otherwise ?? fail(name));
    });
    return { value: object, object };
  });
}

/** For a value that the feature keeps current. */
export function valuePort<V>(name: string, until: V): Port<V, unknown, V> {
  return port(name, (ref, answer) => {
    void answer().then((provider) => provider && follow(ref, provider));
    return { value: until, object: null };
  });
}

/** For a controller, whose state is watched and whose commands are called. The answer is the feature's provider. */
export function statePort<S, C extends object>(name: NameOf<C>, until: S): Port<S, C, Provider<S, C>> {
  return port(name, (ref, answer) => {
    const { container } = ref;
    const controller = async () => {
      const provider = await answer();
      return provider && container.read(provider);
    };
    void controller().then((provider) => provider && follow(ref, provider));
    return {
      value: until,
      object: callsTo(async () => container.handle((await controller()) ?? fail(name))),
    };
  });
}

// ── answering ───────────────────────────────────────────────────────────────────────────────────────────────────────

/** Ends with the provider that has the answer, when its code is there. */
type Answer<A> = () => Promise<Provider<A>>;

export interface Connection {
  readonly port: AnyProvider;
  // biome-ignore lint/suspicious/noExplicitAny: answers of every type side by side.
  readonly answer: Answer<any>;
}

/** Fetches the list of all that the features answer. */
export const connectionsProvider = provide<() => Promise<readonly Connection[]>>(
  'connectionsProvider',
  () => async () => [],
  { keep: 'app' },
);

/** `build` runs when the code is there, and again whenever something changes that it watches. */
export function answer<V, O, A, Code>(
  port: Port<V, O, A>,
  load: () => Promise<Code>,
  build: (code: Code, ref: Ref) => NoInfer<A>,
): Connection {
  const fetch = async () => {
    const code = await fetchSurely(load);
    return provide<A>(`${port.name} (answer)`, (ref) => build(code, ref), { keep: 'app' });
  };
  let fetched: Promise<Provider<A>> | undefined;
  return {
    port,
    answer: () => {
      fetched ??= fetch();
      return fetched;
    },
  };
}

// ── inside ──────────────────────────────────────────────────────────────────────────────────────────────────────────

function port<V, O, A>(
  name: string,
  build: (ref: Ref<V>, answer: () => Promise<Provider<A> | undefined>) => Built<V, O>,
): Port<V, O, A> {
  const self: Port<V, O, A> = {
    name,
    options: { keep: 'app' },
    family: null,
    key: null,
    build: (ref) =>
      build(ref, async () => {
        const connections = await ref.container.read(connectionsProvider)();
        return connections.find((connection) => connection.port === self)?.answer();
      }),
  };
  return self;
}

function fail(name: string): never {
  throw new Error(`No feature answers ${name}`);
}

function follow<V>(ref: Ref<V>, provider: Provider<V, unknown>): void {
  ref.listen(provider, (next) => ref.set(next), { immediate: true });
}

type Method = (...given: unknown[]) => unknown;

/** Stands for an object or a function: each call waits for the real one and goes there. */
function callsTo<T extends object>(real: () => Promise<T>): T {
  const itself = async (...given: unknown[]) => ((await real()) as Method)(...given);
  const method =
    (name: string) =>
    async (...given: unknown[]) => {
      const object = (await real()) as Readonly<Record<string, Method>>;
      return object[name]?.(...given);
    };
  return new Proxy(itself, {
    // With a `then` it would pass for a promise, and who awaits it would wait for ever.
    get: (_, name) => (typeof name === 'string' && name !== 'then' ? method(name) : undefined),
  }) as object as T;
}
