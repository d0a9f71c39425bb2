import { clock } from '@/core/async/clock';
import { behindStream, endBroadcast, pictureCame, pictureLost } from '../families/live/live-broadcasting';
import { isWorkshopStream } from '../media/stream-addresses';
import type { Service } from '../service';
import { broadcasts, endsAt } from '../world/live/broadcasts';
import { every, type Running } from './running';

/** So long a device that was taken over from goes on sending, while its viewers change over. */
const LAST_PICTURES_MS = 30_000;

/** Broadcasts follow the relay: live with the first picture, interrupted without one, and over when none comes any more. */
export const broadcastStates: Running = {
  begin(service) {
    const { streams } = service;
    const ends = [
      streams.onPicture((streamId) => {
        if (isWorkshopStream(streamId)) return;
        const found = behindStream(service, streamId);
        // A phone that never heard of its broadcast's end sends to nobody.
        if (!found?.control) return streams.cut(streamId, { reason: 'no broadcast' });
        pictureCame(service, found.broadcast, found.control);
      }),
      streams.onLost((streamId) => {
        const found = behindStream(service, streamId);
        if (found?.control) pictureLost(service, found.broadcast, found.control);
      }),
      every(1000, () => endForgotten(service)),
    ];
    return () => {
      for (const end of ends) end();
    };
  },
};

function endForgotten(service: Service): void {
  const now = clock.now();
  for (const broadcast of service.world.get(broadcasts).all()) {
    const end = endsAt(broadcast);
    if (end !== null && end <= now) endBroadcast(service, broadcast, 'NO_PICTURE');
    for (const { status, since, streamId } of broadcast.controls)
      if (status === 'REVOKED' && since + LAST_PICTURES_MS <= now && streamId !== broadcast.streamId)
        service.streams.cut(streamId, { reason: 'taken over' });
  }
}
