import { clock } from '@/core/async/clock';
import { tellCounts } from '../families/live-room-news';
import { isConnected } from '../sockets/accept-sockets';
import { broadcasts } from '../world/broadcasts';
import { sessions } from '../world/sessions';
import { every, type Running } from './running';

const CHECK_MS = 5000;
const PATIENCE_MS = 30_000;

/** Whoever closes the app in a room never says so: a phone that stays away for half a minute has left. */
export const absentViewers: Running = {
  begin(service) {
    const { world, hub } = service;
    const lastSeen = new Map<string, number>();
    return every(CHECK_MS, () => {
      const now = clock.now();
      for (const broadcast of world.get(broadcasts).all()) {
        const gone = [...broadcast.audience].filter(([personId, cameAt]) => {
          const phones = world.get(sessions).devicesOf(personId);
          if (phones.some((phone) => isConnected(hub, phone))) lastSeen.set(personId, now);
          // Who has only just signed in was somewhere before, as one of those who act by themselves.
          const seen = broadcast.watchers.has(personId) ? lastSeen.get(personId) : 0;
          return phones.length > 0 && now - Math.max(seen ?? 0, cameAt) >= PATIENCE_MS;
        });
        for (const [personId] of gone) broadcast.audience.delete(personId);
        if (gone.length > 0) tellCounts(service, broadcast);
      }
    });
  },
};
