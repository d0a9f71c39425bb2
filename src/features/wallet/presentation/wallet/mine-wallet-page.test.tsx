// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { anna } from '@/shared/account/open-test-account';
import { mineWalletControllerProvider } from '@/shared/asset/mine-wallet-controller';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { unifiedPaymentServiceProvider } from '@/shared/payment/unified-payment-service';
import { authControllerProvider } from '@/shared/ports/auth';
import { MineWalletRoute } from '@/shared/routes/wallet-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { MineWalletPage } from './mine-wallet-page';

// Three radios stand for two packages and one pay method. Wallet looks at the data before the
// status, so a loading value that still holds packages must show them, not the skeleton.
it('what was for sale last time can be chosen while the service is slow to say what is', async () => {
  const packages = ['60', '120'].map((id, sort) => ({ id, sort, price: 6 }));
  // Loading, yet with the packages of last time inside. Without that argument there would be no
  // data, and the page would draw its skeleton with no offers.
  const wallet = AsyncValue.loading({ packages, selectedPackageId: '60' });
  // The wallet override joins the state with refreshSilently, which Wallet asks for after it has
  // mounted. Here it does nothing, so the value stays loading throughout the test.
  const { stack, screen } = openTestStack(MineWalletRoute.at(), [
    override(mineWalletControllerProvider, () => ({ ...wallet, refreshSilently: () => {} }) as never),
    override(unifiedPaymentServiceProvider, () => ({ availableMethods: () => ['wechat'] }) as never),
    override(assetWalletApiProvider, () => ({ getBalanceDetail: async () => null }) as never),
    override(authControllerProvider, () => AsyncValue.data(anna) as never),
  ]);
  mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={stack.view.top}>
        <MineWalletPage />
      </EntryContext>
    </ContainerScope>,
  );
  // A locked panel is inert but keeps its radios in the document, so counting them is not enough:
  // those inside an inert ancestor are left out.
  const offers = [...document.querySelectorAll('[role=radio]')];
  expect(offers.filter((offer) => !offer.closest('[inert]'))).toHaveLength(3);
});
