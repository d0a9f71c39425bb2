import type { Panel } from '../panel';

export const operator: Panel = {
  title: 'Operator',
  controls: [
    { kind: 'action', label: 'Verify all payout accounts', at: '/dev/settlement-accounts/verify' },
    {
      kind: 'list',
      at: '/dev/reports',
      columns: { type: 'Reported', id: 'Number', reason: 'Reason', content: 'Words' },
    },
  ],
};
