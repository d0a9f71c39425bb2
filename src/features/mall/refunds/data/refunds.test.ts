/*
 * Tries the refund actions, list and repository together in a real container, with only the mall
 * API replaced. In open, the refunds array plays the service's memory, asked records which calls
 * were made, and lost names the calls whose answers never arrive. The tests compare what the list
 * shows with what had to be asked for it. The last one builds its own container, as it needs to
 * change the account midway.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import { MallRefundPageDto, MallRefundSummaryDto } from '@/core/network/api/mall/mall-refund-summary-dto';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { mallOrderActionsProvider } from '../../orders/data/mall-order-actions';
import { mallRefundActionsProvider } from './mall-refund-actions';
import { refundListProvider } from './refund-list';
import { refundRepositoryProvider } from './refund-repository';

const clock = testClock();
// Some calls fail on purpose here, so warnings and errors are kept out of the output.
for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();

/**
 * The second line has no price, so the 30 expected of it can only come from actualTotal.
 */
const lines = [
  { orderItemId: '5', prodName: '台灯', properties: '白', prodCount: 2, price: 49 },
  { orderItemId: '6', prodName: '绘本', properties: '', prodCount: 1, price: 0, actualTotal: 30 },
];

/** One order with two lines, and whatever has been asked back of it. */
async function open() {
  const refunds = [
    { refundSn: 'r1', orderNumber: 'n1', refundAmount: 20, orderItems: [lines[0]] as object[] },
  ];
  const asked: string[] = [];
  const lost = new Set<string>();
  // The answer is worked out before the loss is thrown, so a lost change has still been made on
  // the service's side. That is the case the actions have to cope with.
  const say =
    <Ask, T>(name: string, answer: (ask: Ask) => T) =>
    async (ask: Ask) => {
      asked.push(name);
      const said = answer(ask);
      if (lost.has(name)) throw new NetworkException('The answer was lost');
      return said;
    };
  // A number that isn't known finds the first refund.
  const find = (refundSn: string) => refunds.find((refund) => refund.refundSn === refundSn) ?? refunds[0];
  // Applying puts a copy of r1 in front under the number r2, whatever the application says.
  const order = {
    refundOrders: say('list', () => MallRefundPageDto.fromJson({ records: refunds, current: 1, pages: 1 })),
    refundDetail: say('refund', ({ refundSn }: { refundSn: string }) =>
      MallRefundSummaryDto.fromJson({ ...find(refundSn) }),
    ),
    orderDetail: say('order', () => MallOrderDetailDto.fromJson({ orderNumber: 'n1', orderItemDtos: lines })),
    applyRefund: say('apply', () => void refunds.unshift({ ...find('r1'), refundSn: 'r2' } as never)),
    updateRefundAmount: say(
      'change',
      ({ refundSn, refundAmount }: { refundSn: string; refundAmount: number }) =>
        Object.assign(find(refundSn) ?? {}, { refundAmount }),
    ),
  };
  // The entry with id '0' is there to be filtered out by the repository.
  const delivery = {
    listDeliveryCompanies: say('carriers', () => [
      { id: '0', name: '其他' },
      { id: '3', name: '晨光快递' },
    ]),
  };
  const api = { order, delivery, orderInvoice: {}, prods: {} } as never as MallApi;
  const container = new Container({ overrides: [override(mallApiProvider, () => api)] });
  const list = refundListProvider('');
  // Listening builds the list, which also enters it among the open lists; without that no act
  // would reach it. The first reading is let through and then wiped from asked, so a test sees
  // only the calls it caused.
  container.listen(list, () => {});
  await clock.pass(10);
  asked.length = 0;
  const shown = () =>
    container.read(list).items.map(({ refundSn, refundAmount }) => `${refundSn} ${refundAmount}`);
  const actions = container.read(mallRefundActionsProvider);
  return { refunds, asked, lost, shown, actions, repository: container.read(refundRepositoryProvider) };
}

it('an act is shown on the refund’s card without the list being read, also when its answer was lost', async () => {
  const { actions, asked, lost, shown } = await open();
  const refund = { refundSn: 'r1', orderNumber: 'n1' };
  await actions.updateRefundAmount(refund, 15);
  expect(shown()).toEqual(['r1 15']);
  lost.add('change');
  // The change to 12 has happened although the call fails. The act rejects without waiting for its
  // refresh, hence the pause before looking; after the successful act none was needed, because
  // that one waits.
  await expect(actions.updateRefundAmount(refund, 12)).rejects.toThrow('lost');
  await clock.pass(10);
  expect(shown()).toEqual(['r1 12']);
  expect(asked).not.toContain('list');
});

it('a new refund is on top of the list', async () => {
  const { actions, lost, shown } = await open();
  // Even with its answer lost, the application leads to a reload, since apply loads the lists in
  // its finally. It doesn't wait for them, so the clock has to move on first.
  lost.add('apply');
  const application = { orderDetail: { orderNumber: 'n1' }, item: null, photoFiles: [] } as never;
  await actions.apply(application).catch(() => {});
  await clock.pass(10);
  expect(shown()).toEqual(['r2 20', 'r1 20']);
});

it.each([
  [{ refundType: 1 }, ['台灯 ×2 49', '绘本 ×1 30']],
  [{ refundType: 2, orderItemId: '6', goodsNum: 3 }, ['绘本 ×3 30']],
])('a refund that doesn’t name its goods has those of its order: %j', async (fields, goods) => {
  const { refunds, repository } = await open();
  Object.assign(refunds[0] ?? {}, { orderItems: [], ...fields });
  const { items } = await repository.loadRefundDetail('r1');
  expect(items.map(({ prodName, prodCount, price }) => `${prodName} ×${prodCount} ${price}`)).toEqual(goods);
});

it('the same carriers are asked for once a second', async () => {
  const { asked, repository } = await open();
  const ask = () => repository.listDeliveryCompanies(' 晨光 ');
  // Asked twice at once, with spaces around the word: both get the answer of a single request.
  const answers = [ask(), ask()];
  await clock.pass(10);
  expect(await Promise.all(answers)).toEqual([
    [{ id: '3', name: '晨光快递' }],
    [{ id: '3', name: '晨光快递' }],
  ]);
  expect(asked).toHaveLength(1);
  // This call comes 10 ms after the first request. At 910 ms it is still held back, and at 1010 ms
  // the pause of a second is over and it has gone out.
  void ask();
  await clock.pass(900);
  expect(asked).toHaveLength(1);
  await clock.pass(100);
  expect(asked).toHaveLength(2);
});

it('what comes of an act isn’t looked up for who has signed in meanwhile', async () => {
  const asked: string[] = [];
  // Each of the two acts switches the account while its request is under way, so it ends under
  // another one than it began with. The refund and order readings do nothing but record that they
  // were called.
  const order = {
    async cancelRefund() {
      signIn({ ...anna, id: 'ben' });
    },
    async receipt() {
      signIn(anna);
    },
    refundDetail: async () => void asked.push('refund'),
    orderDetail: async () => void asked.push('order'),
  };
  const { container, signIn } = openTestAccount(anna, [
    override(mallApiProvider, () => ({ order }) as never),
    override(uploadServiceProvider, () => ({}) as never),
  ]);
  await container.read(mallRefundActionsProvider).cancelApplication({ refundSn: 'r1', orderNumber: 'n1' });
  await container.read(mallOrderActionsProvider).confirmReceipt('n1');
  expect(asked).toEqual([]);
});
