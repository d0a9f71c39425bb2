/*
 * Sets how much goes on in a phone's room, either from a ready-made activity or from numbers that
 * a person types in.
 */
import { noActivity, type RoomActivity } from '../../world/live/room-activities';
import type { Panel } from '../panel';

const at = '/dev/devices/:device/live/activity';
/**
 * `as const` keeps `kind` the literal 'action'; as a plain string it wouldn't fit `Control`. A
 * rate may be below one: 0.1 gifts is about one in ten seconds.
 */
const crowd = (label: string, body: RoomActivity) =>
  ({ kind: 'action', label, at, body: { ...body } }) as const;

/** What people do by themselves in the room where the phone is; the numbers are a second. */
export const crowdInRoom: Panel = {
  title: 'Crowd',
  controls: [
    crowd('Nobody does anything', noActivity),
    crowd('An evening', { texts: 1, gifts: 0.1, arrivals: 0.3, likes: 0.1, metrics: 0.3, senders: 40 }),
    crowd('A flood', { texts: 300, gifts: 30, arrivals: 20, likes: 10, metrics: 10, senders: 1000 }),
    {
      kind: 'action',
      label: 'As much as this',
      at,
      fields: [
        { name: 'texts', label: 'Texts', value: 20 },
        { name: 'gifts', label: 'Gifts', value: 2 },
        { name: 'arrivals', label: 'Arrivals', value: 1 },
        { name: 'likes', label: 'Likes', value: 1 },
        { name: 'metrics', label: 'Counts', value: 1 },
        { name: 'senders', label: 'Different people', value: 100 },
      ],
    },
  ],
};
