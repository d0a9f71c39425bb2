/*
 * Describes the operator's decisions on payout accounts and real names, each taken for all at
 * once, and lists the reports.
 */
import type { Panel } from '../panel';

/**
 * Accepting and refusing share one address and differ only in `granted`.
 */
const papers = (label: string, granted: boolean) =>
  ({ kind: 'action', label, at: '/dev/personal-auths/decide', body: { granted } }) as const;

export const operator: Panel = {
  title: 'Operator',
  controls: [
    { kind: 'action', label: 'Verify all payout accounts', at: '/dev/settlement-accounts/verify' },
    { kind: 'action', label: 'Refuse all payout accounts', at: '/dev/settlement-accounts/refuse' },
    papers('Accept all real names', true),
    papers('Refuse all real names', false),
    {
      kind: 'list',
      at: '/dev/reports',
      columns: { type: 'Reported', id: 'Number', reason: 'Reason', content: 'Words' },
    },
  ],
};
