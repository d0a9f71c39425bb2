import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { MineWalletRoute, MineWalletTransactionsRoute } from '@/shared/routes/wallet-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineWalletRoute, placeholder('我的钱包', 'Wallet')),
  pageRoute(MineWalletTransactionsRoute, placeholder('钻石明细', 'Diamond details')),
];
