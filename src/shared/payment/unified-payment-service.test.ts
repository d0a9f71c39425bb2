/*
 * Runs the real payment service, and in one test the runner, against fake APIs and a fake host.
 * The scenes set what the payment app says against what the service knows, and the checks are that
 * the service wins, that a screen already closed opens no payment app, and that a paid recharge is
 * reported until the report gets through. `open` builds a fresh container for each scene, and the
 * shared test clock moves the waits along.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type AssetWalletApi, assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { payApiProvider } from '@/core/network/api/pay/pay-api';
import { paySwitchConfigProvider } from '@/core/network/api/pay/pay-switch-api';
import { NetworkException } from '@/core/network/network-exception';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { hostBridgeProvider } from '@/host/host-bridge';
import { HostReportedError } from '@/host/host-errors';
import type { ScreenContext } from '@/router/screen-context';
import { alipaySandboxModeProvider, developerModeProvider } from '../device/developer-switches';
import {
  mallOrderIntent,
  type UnifiedBalancePaymentContext,
  type UnifiedPaymentIntent,
} from './unified-payment';
import { UnifiedPaymentRunner } from './unified-payment-runner';
import { unifiedPaymentServiceProvider } from './unified-payment-service';

const clock = testClock();

/**
 * Starts from a mall order for the common fields and overrides what makes it a recharge; the
 * package id is needed to order one.
 */
const recharge: UnifiedPaymentIntent = { ...mallOrderIntent('', 6), type: 'diamondRecharge', packageId: '1' };

const forWechat = Object.fromEntries(
  ['appId', 'partnerId', 'prepayId', 'package', 'nonceStr', 'timeStamp', 'sign'].map((key) => [key, '1']),
);

interface Scene {
  /** What the payment app answers; an error is what it reports. */
  readonly says: 'cancelled' | 'failed' | Error;
  /**
   * Decides both proofs of payment: `havePay` for a mall order, and a new bill for a recharge.
   */
  readonly isPaid: boolean;
  readonly orderId?: string;
  /** The bills can't be read before the payment. */
  readonly isCutFirst?: boolean;
}

/** A payment app that lies, over a service that knows where the money is. */
function open({ says, isPaid, orderId = '7', isCutFirst = false }: Scene) {
  // One recharge is there from the start, so a check that merely found any recharge would be
  // wrong; only an id not seen before counts.
  let bills = [{ id: '1', bizType: 'recharge' }];
  // The methods called on the host. Being empty also marks the time before the payment for
  // `pageTransactionBills`.
  const asked: string[] = [];
  const notify = vi.fn(async () => null);
  const assets: Partial<AssetWalletApi> = {
    notifyRechargePayCallback: notify,
    createRechargeOrder: async () => ({ id: orderId, orderNo: 'N7' }),
    payRechargeOrderWithAlipay: async () => ({ orderInfo: 'signed', havePay: false }),
    pageTransactionBills: async () => {
      // Fails until the host has been asked, so the list from before is unknown while the one from
      // afterwards can be read.
      if (isCutFirst && asked.length === 0) throw new NetworkException('no line');
      const monthGroups = [{ monthLabel: '', incomeAmount: 0, expenseAmount: 0, billItems: bills }];
      return { monthGroups, total: 1, size: 20, current: 1 } as never;
    },
  };
  const pay = {
    createAlipayOrderPayInfo: async () => ({ orderInfo: 'signed', havePay: false }),
    payOrder: async () => ({ ...forWechat, havePay: isPaid }),
  };
  const bridge = {
    invoke: async (_: unknown, method: string) => {
      asked.push(method);
      // The bill comes in before the host answers or throws, so the money has moved by the time
      // the app denies it.
      if (isPaid) bills = [{ id: '2', bizType: 'recharge' }, ...bills];
      if (says instanceof Error) throw says;
      return { status: says };
    },
  };
  // The switches stay in loading, so the service runs on its fallback configuration. Developer
  // mode is off, which leaves the balance out.
  const container = new Container({
    overrides: [
      override(assetWalletApiProvider, () => assets as AssetWalletApi),
      override(payApiProvider, () => pay as never),
      override(hostBridgeProvider, () => bridge as never),
      override(paySwitchConfigProvider, () => AsyncValue.loading()),
      override(developerModeProvider, () => false),
      override(alipaySandboxModeProvider, () => false),
    ],
  });
  return { container, service: container.read(unifiedPaymentServiceProvider), asked, notify };
}

const broken = new HostReportedError('6004', '支付结果未知');

it.each([
  ['cancelled', true, 'alreadyPaid'],
  ['cancelled', false, 'cancelled'],
  [broken, true, 'alreadyPaid'],
  [broken, false, 'an error'],
] as const)(
  'Alipay says %s of money that has gone: %s, and the user hears %s',
  async (says, isPaid, heard) => {
    // The two intents reach the truth by different ways: the recharge compares bills, the mall
    // order asks `payOrder` again.
    for (const intent of [recharge, mallOrderIntent('42', 6)]) {
      const { service } = open({ says, isPaid });
      // Both handlers are attached before the clock moves, so a rejection in the meantime isn't
      // reported as unhandled.
      const ended = service.payWithMethod(intent, 'alipay').then(
        ({ status }) => status,
        () => 'an error',
      );
      await clock.pass(10);
      expect(await ended).toBe(heard);
    }
  },
);

it.each(['wechat', 'alipay'] as const)(
  'has nobody pay with %s who has closed the screen before it could open',
  async (method) => {
    for (const intent of [recharge, mallOrderIntent('42', 6)]) {
      const { container, asked } = open({ says: 'failed', isPaid: false });
      // Only the two members that the runner reads on this path; as `isShown` is false by the end,
      // no toast is tried.
      const screen = { container, isShown: true };
      const ended = UnifiedPaymentRunner.runWithUnifiedMethod(screen as ScreenContext, intent, method);
      // Set while the first replies are still pending, so the payment has begun but the host
      // hasn't been asked.
      screen.isShown = false;
      await clock.pass(10);
      expect([(await ended).status, asked]).toEqual(['cancelled', []]);
    }
  },
);

it('takes no recharge of before for the one that was given up', async () => {
  // The first reading fails, the second finds bill `1`. Without the list from before, that old
  // bill could pass for the new recharge, so the answer has to stay `cancelled`.
  const { service } = open({ says: 'cancelled', isPaid: false, isCutFirst: true });
  expect(await service.payWithMethod(recharge, 'alipay')).toMatchObject({ status: 'cancelled' });
});

it('has paid what is paid, and tells the service until it knows', async () => {
  const { service, notify } = open({ says: 'cancelled', isPaid: true });
  notify
    .mockRejectedValueOnce(new NetworkException('no line'))
    .mockRejectedValueOnce(new NetworkException(''));
  // Holds just the two fields that `finishBalancePayment` reads.
  const context = { intent: recharge, rechargeOrderNo: 'N7' } as UnifiedBalancePaymentContext;
  expect(await service.finishBalancePayment(context, true)).toMatchObject({ status: 'success' });
  // Long enough for all three retry waits, 21 seconds together, so a needless fourth call would
  // show up in the count. The first call and the one after 1 second fail; the one 4 seconds later
  // succeeds and ends the retries.
  await clock.pass(60_000);
  expect(notify).toHaveBeenCalledTimes(3);
});

it('opens no payment app for a recharge reply that names no order', async () => {
  // `'0'` is the id that the service takes for none. WeChat Pay is used because an Alipay recharge
  // doesn't go through `createRechargeOrder`.
  const { service, asked } = open({ says: 'cancelled', isPaid: false, orderId: '0' });
  await expect(service.payWithMethod(recharge, 'wechat')).rejects.toMatchObject({
    code: 'UNIFIED_PAYMENT_MISSING_PACKAGE',
  });
  expect(asked).toEqual([]);
});
