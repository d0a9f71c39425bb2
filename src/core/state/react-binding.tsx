/**
 * The container in React. A component names the smallest slice of a value that it draws and is drawn again only when
 * that slice changes.
 */
import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useRef,
  useSyncExternalStore,
} from 'react';
import type { Container, Listening } from './container';
import { type AnyProvider, isSameProvider, type Provider } from './provider';

const ContainerContext = createContext<Container | null>(null);

export function ContainerScope({ container, children }: { container: Container; children: ReactNode }) {
  return <ContainerContext value={container}>{children}</ContainerContext>;
}

export function useContainer(): Container {
  const container = useContext(ContainerContext);
  if (!container) throw new Error('No state container above this component');
  return container;
}

/** The value of a provider, or what `select` takes of it. */
export function useWatch<V>(provider: Provider<V, unknown>): V;
export function useWatch<V, S>(provider: Provider<V, unknown>, select: (value: V) => S): S;
export function useWatch<V, S>(provider: Provider<V, unknown>, select?: (value: V) => S): V | S {
  const container = useContainer();
  const stable = useStable(provider);
  const last = useRef<{ value: V; select: unknown; selected: V | S } | null>(null);
  const subscribe = useCallback((tell: () => void) => container.listen(stable, tell), [container, stable]);
  const snapshot = () => {
    const value = container.readWhileRendering(stable);
    if (last.current && Object.is(last.current.value, value) && last.current.select === select) {
      return last.current.selected;
    }
    const selected = select ? select(value) : value;
    last.current = { value, select, selected };
    return selected;
  };
  return useSyncExternalStore(subscribe, snapshot, snapshot);
}

/** The object behind a provider, kept alive while the component is mounted. Only a new object draws it again. */
// biome-ignore lint/suspicious/noExplicitAny: whatever its value is, only the object counts here.
export function useHandle<O>(provider: Provider<any, O>): O {
  const container = useContainer();
  const stable = useStable(provider);
  const subscribe = useCallback(
    (tell: () => void) => container.listenHandle(stable, tell),
    [container, stable],
  );
  const snapshot = () => {
    container.readWhileRendering(stable);
    return container.handle(stable);
  };
  return useSyncExternalStore(subscribe, snapshot, snapshot);
}

/** Calls `tell` for every change while the component is mounted, without drawing it again. */
export function useListen<V>(
  provider: Provider<V, unknown>,
  tell: (next: V, previous: V | undefined) => void,
  how?: Listening,
): void {
  const container = useContainer();
  const stable = useStable(provider);
  const newest = useRef(tell);
  newest.current = tell;
  const immediate = how?.immediate ?? false;
  useEffect(
    () => container.listen(stable, (next, previous) => newest.current(next, previous), { immediate }),
    [container, stable, immediate],
  );
}

/** A family makes its member anew at every call; the first equal one stands for all of them. */
function useStable<P extends AnyProvider>(provider: P): P {
  const stable = useRef(provider);
  if (!isSameProvider(stable.current, provider)) stable.current = provider;
  return stable.current;
}
