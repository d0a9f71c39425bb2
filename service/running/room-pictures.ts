import type { Cancel } from '@/core/async/clock';
import { type Broadcast, broadcasts } from '../world/live/broadcasts';
import { every, type Running } from './running';

/** What nobody's phone sends a picture for shows the room's own, moving. It costs nothing while nobody watches. */
export const roomPictures: Running = {
  begin({ world, streams }) {
    const playing = new Map<Broadcast, Cancel>();
    const follow = () => {
      for (const broadcast of world.get(broadcasts).all())
        if (!playing.has(broadcast) && broadcast.controls.length === 0)
          playing.set(broadcast, streams.playClip(broadcast.streamId, broadcast.room.cover));
      for (const [broadcast, stop] of playing)
        if (broadcast.state === 'ENDED') {
          stop();
          playing.delete(broadcast);
        }
    };
    follow();
    const end = every(1000, follow);
    return () => {
      end();
      for (const stop of playing.values()) stop();
    };
  },
};
