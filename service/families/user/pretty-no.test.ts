/*
 * Walks one person through the life of a pretty number against a running service: find a free one,
 * order it, pay, renew it, wear it and take it off. The rows share their findings through said, so
 * they work only in the order written here. A last test lets two other people buy the same number
 * at once.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { bigId, type Rows, some, testRows } from '../../test-rows';
import { ledger } from '../../world/money/ledger';
import { people } from '../../world/people/people';

let me = '';
let service: RunningService;
let app: TestApp;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  [me = ''] = service.world.get(people).keys();
  app = testApp(service, me);
});
afterAll(() => service.stop());

/** What one row answered, for those that come after it. */
const said: Record<string, unknown> = {};

/**
 * getMallPage leaves the number for the detail and the purchase, purchase leaves the order for pay
 * and the package for renew, and getMyAssets leaves the asset for the rows after it. A row moved
 * up would read undefined.
 */
const rows: Rows = {
  'prettyNo.getMallPage': [
    async () => {
      // Only numbers of eight digits are asked for, which the expected records rely on.
      const page = await app.prettyNo.getMallPage({ current: 1, digits: 8 });
      // A bizStatus of 0 means that nobody holds the number, so it can be ordered.
      said.number = page.records.find(({ bizStatus }) => bizStatus === 0);
      return page;
    },
    { size: 20, records: some({ id: bigId, digits: 8, pricingItems: some({ pricingItemId: bigId }) }) },
  ],
  'prettyNo.getMallDetail': [
    () => app.prettyNo.getMallDetail({ prettyNo: (said.number as { prettyNo: string }).prettyNo }),
    { sourceType: 'SYSTEM', pricingItems: some({ packageCode: 'MONTH' }) },
  ],
  'prettyNo.purchase': [
    async () => {
      const { prettyNo, pricingItems } = said.number as {
        prettyNo: string;
        pricingItems: { pricingItemId: string }[];
      };
      const pricingItemId = pricingItems[0]?.pricingItemId ?? '';
      said.package = pricingItemId;
      said.order = await app.prettyNo.purchase({ prettyNo, pricingItemId });
      return said.order;
    },
    bigId,
  ],
  'prettyNo.pay': [
    () => {
      const wallet = { personId: me, type: 'WALLET', asset: 'DIAMOND' } as const;
      // A move from null brings new diamonds into the wallet. It is booked before pay is called so
      // that the price can be met.
      const moves = [{ from: null, to: wallet, amount: 10_000 }];
      service.world.get(ledger).book({ bizType: 'recharge', bizNo: '', remark: '', moves });
      return app.prettyNo.pay({ orderNo: said.order as string });
    },
    { orderNo: bigId, bizType: 'PURCHASE', payableAmount: expect.any(Number) },
  ],
  'prettyNo.getMyAssets': [
    async () => {
      const assets = await app.prettyNo.getMyAssets();
      said.asset = assets[0]?.assetId;
      return assets;
    },
    some({ assetId: bigId, expireTimeMillis: expect.any(Number) }),
  ],
  'prettyNo.renew': [
    () => app.prettyNo.renew({ assetId: said.asset as string, pricingItemId: said.package as string }),
    bigId,
  ],
  'prettyNo.wear': [() => app.prettyNo.wear({ assetId: said.asset as string }), null],
  'prettyNo.unwear': [() => app.prettyNo.unwear({ assetId: said.asset as string }), null],
};

testRows(rows, () => app);

it('One of two who pay for a number in the same moment gets it, and the other keeps the money', async () => {
  // The first person is left out because the rows above have already bought a number and spent
  // diamonds for them.
  const [, ...others] = service.world.get(people).keys();
  const rivals = others.slice(0, 2);
  const balance = (personId: string) =>
    service.world.get(ledger).balanceOf({ personId, type: 'WALLET', asset: 'DIAMOND' });
  for (const personId of rivals) {
    const to = { personId, type: 'WALLET', asset: 'DIAMOND' } as const;
    const moves = [{ from: null, to, amount: 10_000 }];
    service.world.get(ledger).book({ bizType: 'recharge', bizNo: '', remark: '', moves });
  }
  const apps = rivals.map((id) => testApp(service, id));
  // The page is asked for anew, since the number bought in the rows is now held and no longer has
  // bizStatus 0.
  const { records } = await app.prettyNo.getMallPage({ current: 1 });
  const free = records.find(({ bizStatus }) => bizStatus === 0);
  const prettyNo = free?.prettyNo ?? '';
  const pricingItemId = free?.pricingItems?.[0]?.pricingItemId ?? '';
  // Taken after both wallets are filled, so that a later difference comes from paying alone.
  const before = rivals.map(balance);
  // allSettled waits for both even though one is expected to be rejected; Promise.all would throw
  // at that rejection and end the test.
  const outcomes = await Promise.allSettled(
    apps.map(async ({ prettyNo: api }) =>
      api.pay({ orderNo: (await api.purchase({ prettyNo, pricingItemId })) ?? '' }),
    ),
  );
  // Keeps the order of rivals, so the checks below can compare by position: if the first one wins,
  // won is [true, false].
  const won = outcomes.map(({ status }) => status === 'fulfilled');
  expect(won.filter(Boolean)).toHaveLength(1);
  const held = await Promise.all(apps.map((one) => one.prettyNo.getMyAssets()));
  expect(held.map((all) => all.some((one) => one.prettyNo === prettyNo))).toEqual(won);
  // Whoever won has less than before, and whoever lost must not have less.
  expect(rivals.map((id, at) => balance(id) < (before[at] ?? 0))).toEqual(won);
});
