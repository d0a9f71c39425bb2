import type { RoomState } from '../domain/room-state';
import { useInVisit } from '../visit/use-visit';
import { roomProvider } from './room';

/** What a view draws of its room, and nothing more: `useRoom(titleOf)`, `useRoom(({ stage }) => stage)`. */
export function useRoom<S>(select: (room: RoomState) => S): S {
  return useInVisit(roomProvider, select);
}
