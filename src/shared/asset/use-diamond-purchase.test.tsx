// @vitest-environment happy-dom
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import type { Entry } from '@/router/entry';
import { EntryContext } from '@/router/use-screen';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mountInTest } from '@/uikit/mount-in-test';
import { UnifiedPaymentRunner } from '../payment/unified-payment-runner';
import { unifiedPaymentServiceProvider } from '../payment/unified-payment-service';
import { mineWalletControllerProvider } from './mine-wallet-controller';
import { useDiamondPurchase } from './use-diamond-purchase';

function Buy() {
  const { purchaseBar } = useDiamondPurchase();
  // The button ignores `disabled` and `loading`, so each tap reaches the hook and its own checks
  // are what is tested.
  return <button type="button" onClick={purchaseBar.onPurchase} />;
}

const walletWith = (price: number) =>
  AsyncValue.data({ packages: [{ id: '1', price }], selectedPackageId: '1' });

function open() {
  vi.spyOn(MvToast, 'show').mockReturnValue(undefined);
  // A cancelled payment ends the purchase right after the runner, so the stubbed controller needs
  // no `syncBalanceAfterRecharge`.
  const pay = vi
    .spyOn(UnifiedPaymentRunner, 'runWithUnifiedMethod')
    .mockResolvedValue({ status: 'cancelled' } as never);
  // The hook uses this object in two ways: `status` and `data` are what it renders from, `state`
  // is what it reads during a payment. Replacing `state` alone therefore changes the price behind
  // a button that is already drawn.
  const controller = { ...walletWith(6), state: walletWith(6) };
  const payment = { availableMethods: () => ['wechat'], normalizeMethod: () => 'wechat' };
  const container = new Container({
    overrides: [
      override(mineWalletControllerProvider, () => controller as never),
      override(unifiedPaymentServiceProvider, () => payment as never),
    ],
  });
  mountInTest(
    <ContainerScope container={container}>
      <EntryContext value={{ screen: { container, isShown: true } } as Entry}>
        <Buy />
      </EntryContext>
    </ContainerScope>,
  );
  // The async `act` lets the promises that the click sets off settle before the test goes on.
  const tap = () => act(async () => document.querySelector('button')?.click());
  return { controller, pay, tap };
}

afterEach(() => {
  vi.restoreAllMocks();
  // Otherwise `querySelector` in the next test would find the button left by this one.
  document.body.replaceChildren();
});

it('nothing is paid before the user has agreed, and who has is asked no more', async () => {
  // The first tap is refused. The second asks again, is agreed to and pays; the third pays without
  // asking, which makes two questions and two payments.
  const ask = vi.spyOn(MvDialog, 'show').mockResolvedValueOnce(false).mockResolvedValue(true);
  const { pay, tap } = open();
  await tap();
  expect(pay).not.toHaveBeenCalled();
  for (let taps = 0; taps < 2; taps++) await tap();
  expect([ask.mock.calls.length, pay.mock.calls.length]).toEqual([2, 2]);
});

it('nobody pays another price than the one that they have pressed on', async () => {
  const { controller, pay, tap } = open();
  // The price goes from 6 to 8 while the dialog is open, that is, after the press and before the
  // payment.
  vi.spyOn(MvDialog, 'show').mockImplementation(async () => {
    controller.state = walletWith(8);
    return true;
  });
  await tap();
  expect(pay).not.toHaveBeenCalled();
});
