/** A visit in React. The page of one visit may be on its way out while the next one has begun: it goes on showing its own. */
import { createContext, type ReactNode, useContext, useRef, useState } from 'react';
import type { Provider } from '@/core/state/provider';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { hasSameContent } from '@/core/state/same-content';
import type { Visit } from '../domain/visit';
import { currentVisitProvider } from './current-visit';

const VisitContext = createContext<Visit | null>(null);

/** Around all that a room's page draws. */
export function VisitScope({ visit, children }: { visit: Visit; children: ReactNode }) {
  return <VisitContext value={visit}>{children}</VisitContext>;
}

/** The visit of the page around; in a sheet or dialog the one that ran when it opened. */
export function useVisit(): Visit | null {
  const container = useContainer();
  const [running] = useState(() => container.read(currentVisitProvider));
  return useContext(VisitContext) ?? running;
}

/**
 * `useWatch` for what is kept for a visit: stands still when the visit is over. `select` may answer an object of several
 * fields; it is the same one until one of them changes.
 */
export function useInVisit<V, S>(provider: Provider<V, unknown>, select: (value: V) => S): S {
  const container = useContainer();
  const visit = useVisit();
  const last = useRef<{ readonly selected: S } | null>(null);
  return useWatch(provider, (value) => {
    const isOver = container.read(currentVisitProvider) !== visit;
    if (isOver && last.current) return last.current.selected;
    const selected = select(value);
    if (last.current && hasSameContent(last.current.selected, selected)) return last.current.selected;
    last.current = { selected };
    return selected;
  });
}
