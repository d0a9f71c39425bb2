/*
 * Calls the endpoints of partners and clan chiefs through the app's client and compares each
 * answer with a pattern, then checks what a partner gets from a purchase. All of it shares one
 * service, so money that a row moves stays moved for the test after it.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { bigId, type Rows, some, testRows, text } from '../../test-rows';
import { ledger } from '../../world/money/ledger';
import { rechargePayable } from '../../world/money/payables';
import { recharges } from '../../world/money/recharges';
import { clans } from '../../world/people/clans';
import { partners } from '../../world/people/partners';

/**
 * Still empty when the rows below are built, and filled in before they run. That is why each row
 * holds a function that reads them late.
 */
let [partnerId, chiefId] = ['', ''];
let service: RunningService;
let app: TestApp;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  [partnerId = ''] = service.world.get(partners).keys();
  [chiefId = ''] = service.world.get(clans).keys();
  app = testApp(service, partnerId);
});
afterAll(() => service.stop());

const rows: Rows = {
  'partner.getPartnerInfo': [
    () => testApp(service, partnerId).partner.getPartnerInfo(),
    { nickName: text, teamMemberCount: expect.any(Number), pendingAmount: expect.any(Number) },
  ],
  'partner.exchangeWithdraw': [
    () => testApp(service, partnerId).partner.exchangeWithdraw({ amount: 1 }),
    null,
  ],
  'partner.submitWithdraw': [
    async () => {
      const partner = testApp(service, partnerId);
      const wallet = { personId: partnerId, type: 'PARTNER_WALLET', asset: 'CASH' } as const;
      // 10,000 fen are 100 yuan, just what is withdrawn below, so the row doesn't depend on what
      // the partner had. `from: null` means that no account pays for it.
      const moves = [{ from: null, to: wallet, amount: 10_000 }];
      service.world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves });
      const [account] = (await partner.settlementAuth.getSettlementAuthList()).records;
      return partner.partner.submitWithdraw({ settlementAuthId: account?.authId ?? '', amount: 100 });
    },
    null,
  ],
  'family.getBoundAnchorPage': [
    () => testApp(service, chiefId).family.getBoundAnchorPage({ current: 1 }),
    { size: 20, records: some({ anchorUserId: bigId, bindTime: text, status: true }) },
  ],
};

testRows(rows, () => app);

it('pays a partner for what their people buy', async () => {
  const { world } = service;
  const [buyerId = ''] = world.get(partners).get(partnerId)?.team ?? [];
  const first = [...world.get(partners)].find(([, { team }]) => team.includes(buyerId));
  const partner = testApp(service, first?.[0] ?? '').partner;
  // The wallet has a history by now, so only the difference between before and after says
  // anything.
  const before = await partner.getPartnerInfo();
  // Prices are in fen: this is the package for 998 yuan.
  const dear = world.get(recharges).packages.find(({ price }) => price === 99_800);
  rechargePayable(world, world.get(recharges).order(buyerId, dear?.id ?? '')).pay(null);
  const after = await partner.getPartnerInfo();
  // Of 998 yuan, a tenth counts as earned, 99.80, but only 69.86 of it, seven tenths, reaches the
  // balance that can be used.
  expect((after?.pendingAmount ?? 0) - (before?.pendingAmount ?? 0)).toBeCloseTo(69.86);
  expect((after?.totalCommission ?? 0) - (before?.totalCommission ?? 0)).toBeCloseTo(99.8);
});
