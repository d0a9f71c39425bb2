import { useEffect } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { useProgress } from '@/router/use-screen';
import { roomFootProvider } from '../../../room/state/room-foot';

/** Tells the room that this sheet hides its foot, from its arrival until it begins to go. */
export function useHideRoomFoot(): void {
  const foot = useHandle(roomFootProvider);
  useProgress((way, isLeaving) => foot.tell(way === 1 && !isLeaving));
  // What is taken away beneath another screen has no way out.
  useEffect(() => () => foot.tell(false), [foot]);
}
