/*
 * Describes how payments are tried out: switches for how the payment apps behave, settings that
 * turn ways to pay on and off, and chores that deal with open payments and withdrawals in bulk.
 */
import { type Panel, switchChoice } from '../panel';

/**
 * The values are the strings 'true' and 'false', not booleans. The setting's name ends the
 * address: 'wxPaySwitch' gives `/dev/settings/wxPaySwitch`.
 */
const way = (label: string, setting: string) =>
  ({
    kind: 'choice',
    label,
    at: `/dev/settings/${setting}`,
    options: [
      { label: 'On', value: 'true' },
      { label: 'Off', value: 'false' },
    ],
  }) as const;

/**
 * Has neither fields nor a body, so the address alone must say what is to be done.
 */
const chore = (label: string, at: string) => ({ kind: 'action', label, at }) as const;

export const money: Panel = {
  title: 'Money',
  controls: [
    switchChoice('payment.word', 'Payment apps answer', [
      { label: 'At once', value: null },
      { label: 'Never', value: 'never' },
      { label: 'Twice', value: 'twice' },
      { label: 'After a reload', value: 'reload' },
    ]),
    switchChoice('payment.fault', 'Payment apps', [
      { label: 'Come up', value: null },
      { label: 'Are not there', value: 'missing' },
      { label: 'Report an error', value: 'error' },
    ]),
    way('WeChat Pay', 'wxPaySwitch'),
    way('Alipay', 'aliPaySwitch'),
    way('Balance, in developer mode', 'balancePaySwitch'),
    chore('Pay what is open', '/dev/payments/pay-open'),
    {
      kind: 'list',
      at: '/dev/payments',
      columns: { app: 'Payments', subject: 'For', amount: 'Yuan', state: 'State' },
    },
    chore('Accept all withdrawals', '/dev/withdrawals/accept'),
    chore('Reject all withdrawals', '/dev/withdrawals/reject'),
    chore('Pay out all withdrawals', '/dev/withdrawals/pay-out'),
    chore('The bank returns them', '/dev/withdrawals/return'),
  ],
};
