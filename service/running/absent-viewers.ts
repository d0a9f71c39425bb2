import { clock } from '@/core/async/clock';
import { tellCounts } from '../families/live/live-room-news';
import { cloudSessionsOf } from '../messaging/cloud-session';
import { isConnected } from '../sockets/accept-sockets';
import type { Hub } from '../sockets/hub';
import { broadcasts, leave } from '../world/live/broadcasts';
import { sessions } from '../world/people/sessions';
import { every, type Running } from './running';

const CHECK_MS = 5000;
const PATIENCE_MS = 30_000;

/** Whoever closes the app in a room never says so: a phone that stays away for half a minute has left. */
export const absentViewers: Running = {
  begin(service) {
    const { world, hub } = service;
    return every(CHECK_MS, () => {
      const now = clock.now();
      for (const broadcast of world.get(broadcasts).all()) {
        const { audience } = broadcast;
        const before = audience.size;
        for (const [personId, { phones }] of audience) {
          const signedInOn = world.get(sessions).devicesOf(personId);
          // Who has only just signed in was somewhere before, as one of those who act by themselves.
          if (phones.size === 0 && signedInOn.length > 0) audience.delete(personId);
          for (const [phone, heardAt] of phones) {
            if (signedInOn.includes(phone) && isHeldBy(hub, phone, personId)) phones.set(phone, now);
            else if (now - heardAt >= PATIENCE_MS) leave(broadcast, personId, phone);
          }
        }
        if (audience.size < before) tellCounts(service, broadcast);
      }
    });
  },
};

/** The phone is in reach. Its accounts stay signed in side by side, but only one of them is in front. */
function isHeldBy(hub: Hub, phone: string, personId: string): boolean {
  const inFront = cloudSessionsOf(hub, phone).flatMap(({ line }) => line.user ?? []);
  return isConnected(hub, phone) && (inFront.length === 0 || inFront.includes(personId));
}
