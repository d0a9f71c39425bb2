import { behindStream, stopWatching } from '../families/live/live-broadcasting';
import { broadcasts } from '../world/live/broadcasts';
import { tickets } from '../world/live/tickets';
import { watchRights } from '../world/live/watch-rights';
import { every, type Running } from './running';

/** The free seconds of a paid room run from the first picture on, and whoever may not watch any more sees none. */
export const watching: Running = {
  begin(service) {
    const { world, streams } = service;
    const endListening = streams.onViewer((streamId, viewerId) => {
      const broadcast = behindStream(service, streamId)?.broadcast;
      if (broadcast && !watchRights(world, broadcast, viewerId).hasTicket)
        world.get(tickets).beginPreview(broadcast, viewerId);
    });
    const endChecking = every(1000, () => {
      for (const broadcast of world.get(broadcasts).all())
        for (const viewerId of broadcast.watchers)
          if (!watchRights(world, broadcast, viewerId).mayWatch) stopWatching(service, broadcast, viewerId);
    });
    return () => {
      endListening();
      endChecking();
    };
  },
};
