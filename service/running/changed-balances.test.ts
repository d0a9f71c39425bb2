/*
 * Runs the service and an app's balance controller side by side on a fake clock. Bookings and a
 * withdrawal change the ledger, the service's messages are passed into the app, and what the app
 * then shows is compared with the ledger.
 */
import { expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { decodeJson } from '@/core/json/json-codec';
import type { JsonObject } from '@/core/json/json-object';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { assetBalanceControllerProvider, balanceIn } from '@/shared/asset/asset-balance-controller';
import { hearChangedBalances } from '@/shared/asset/hear-changed-balances';
import { cloudIdOf } from '../messaging/cloud-ids';
import { hearCloud } from '../messaging/hear-cloud';
import { startService } from '../start-service';
import { type Account, ledger } from '../world/money/ledger';
import { settlementAccounts } from '../world/money/settlement-accounts';
import { withdrawals } from '../world/money/withdrawals';
import { partners } from '../world/people/partners';

it('Whatever changes what somebody has reaches their phones, and nobody else’s', async () => {
  // Installed before the service starts, so that its timers wait for `clock.pass`.
  const clock = FakeClock.install();
  const service = await startService({ port: 0, app: null });
  const { world, hub } = service;
  const [me = '', other = ''] = world.get(partners).keys();
  const app = openTestAccount({ ...anna, id: me }).container;
  const told: string[] = [];
  // Both people's messages go into my app, so one that touched the wrong balance would show at the
  // end.
  for (const id of [me, other])
    hearCloud(hub, cloudIdOf(id), ({ data }) => {
      const { cmd, param } = decodeJson(data ?? '') as JsonObject;
      if (cmd !== 'assetBalanceChanged') return;
      told.push(id);
      hearChangedBalances(app, param);
    });
  const shown = (account: Account) =>
    balanceIn(app.read(assetBalanceControllerProvider), {
      userId: me,
      accountTypeCode: account.type,
      assetCode: account.asset,
    })?.snapshot;
  const diamonds: Account = { personId: me, type: 'WALLET', asset: 'DIAMOND' };
  const income: Account = { personId: me, type: 'PARTNER_WALLET', asset: 'CASH' };
  const earn = (to: Account, amount: number) =>
    world
      .get(ledger)
      .book({ bizType: 'system_adjust', bizNo: '', remark: '', moves: [{ from: null, to, amount }] });

  earn(diamonds, 5);
  earn(diamonds, 5);
  earn(income, 20_000);
  await clock.pass(300);
  // Three bookings on two accounts within 300 ms make one message.
  expect(told).toEqual([me]);
  expect(shown(diamonds)?.availableAmount).toBe(world.get(ledger).balanceOf(diamonds));

  const [bank] = world.get(settlementAccounts).of(me);
  if (!bank) throw new Error('No account to pay out to');
  world.get(withdrawals).request(income, bank, 10_000, world.get(ledger));
  await clock.pass(300);
  // The ledger counts in hundredths here: 10,000 requested shows as 100 frozen.
  expect(shown(income)?.frozenAmount).toBe(100);
  world.get(withdrawals).payOutAll();
  await clock.pass(300);
  // The payout has to send news of its own, or the app would go on showing 100 as frozen.
  expect(shown(income)?.frozenAmount).toBe(0);

  earn({ ...diamonds, personId: other }, 9_999_999);
  await clock.pass(300);
  // Mine are the bookings, the request and the payout; the last booking adds one for the other
  // person and none for me.
  expect(told).toEqual([me, me, me, other]);
  expect(shown(diamonds)?.availableAmount).toBe(world.get(ledger).balanceOf(diamonds));

  await service.stop();
  clock.restore();
});
