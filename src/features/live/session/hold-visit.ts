/**
 * A visit lives as long as somebody shows its room: a page, or the small window after it. Whoever shows it last ends it
 * by letting go, and with it everything that belongs to the room.
 */
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import type { Visit } from '../room/domain/visit';
import { currentVisitProvider } from '../room/visit/current-visit';

const shownByProvider = provide('shownBy', () => new Set<object>(), { keep: 'visit' });

/** For who shows the room that is visited now. Answers how to let go. */
export function holdVisit(container: Container, visit: Visit): () => void {
  const shownBy = container.handle(shownByProvider);
  const holder = {};
  shownBy.add(holder);
  return () => {
    if (shownBy.delete(holder) && shownBy.size === 0) container.handle(currentVisitProvider).end(visit);
  };
}
