/*
 * Describes the controls that let the signed-in person be live, decide on all applicants, and list
 * example rooms and recordings.
 */
import type { Panel } from '../panel';

/**
 * Both decisions go to one address; only `granted` in the fixed body tells them apart.
 */
const decide = (label: string, granted: boolean) =>
  ({ kind: 'action', label, at: '/dev/anchor-auths/decide', body: { granted } }) as const;

export const live: Panel = {
  title: 'Anchors and rooms',
  controls: [
    { kind: 'action', label: 'Who is signed in may be live', at: '/dev/devices/:device/live/anchor' },
    decide('Let all applicants be anchors', true),
    decide('Refuse all applicants', false),
    {
      kind: 'list',
      at: '/dev/rooms/examples',
      columns: { title: 'Live now', kind: 'Kind', viewers: 'Viewers' },
    },
    { kind: 'list', at: '/dev/recordings', columns: { personId: 'Recorded by', roomId: 'Room' } },
  ],
};
