import type { Panel } from '../panel';

const decide = (label: string, granted: boolean) =>
  ({ kind: 'action', label, at: '/dev/anchor-auths/decide', body: { granted } }) as const;

export const live: Panel = {
  title: 'Live',
  controls: [
    decide('Let all applicants be anchors', true),
    decide('Refuse all applicants', false),
    { kind: 'list', at: '/dev/recordings', columns: { personId: 'Recorded by', roomId: 'Room' } },
  ],
};
