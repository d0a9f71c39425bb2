/**
 * Begins a visit, and with it what must run from the entry on, drawn or not. An area names that in its `room-part.ts`:
 *
 *     export const roomParts: RoomParts = { audience: [chatIngressProvider], anchor: [chatIngressProvider] };
 *
 * Each is a provider with `keep: 'visit'`; its clean-up ends it with the visit.
 */
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import type { AnyProvider } from '@/core/state/provider';
import type { Visit, VisitRole } from '../domain/visit';
import { currentVisitProvider } from './current-visit';

export type RoomParts = Partial<Readonly<Record<VisitRole, readonly AnyProvider[]>>>;

const areas = Object.values(
  import.meta.glob<{ roomParts: RoomParts }>('../../*/room-part.ts', { eager: true }),
);

export function beginVisit(container: Container, role: VisitRole, roomId: string): Visit {
  const visit = container.handle(currentVisitProvider).begin(role, roomId);
  for (const part of areas.flatMap(({ roomParts }) => roomParts[role] ?? [])) {
    try {
      container.read(part);
    } catch (error) {
      Log.e(`[LiveRoom] ${part.name} could not start`, error);
    }
  }
  return visit;
}
