import type { Ref } from '@/core/state/provider';
import { recordIdOf } from '../domain/room-facts';
import { roomProvider } from './room';

/** Tells when another broadcast begins in the visited room: what was said and who was there belong to the last one. */
export function onNextBroadcast(ref: Ref, begin: () => void): void {
  let current = recordIdOf(ref.container.read(roomProvider));
  ref.listen(roomProvider, (room) => {
    const next = recordIdOf(room);
    if (!next || next === current) return;
    if (current) begin();
    current = next;
  });
}
