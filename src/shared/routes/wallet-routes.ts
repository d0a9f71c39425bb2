/*
 * Declares the wallet and its transactions, both without fields.
 */
import { typedRoute } from '@/router/typed-route';

export const MineWalletRoute = typedRoute('/mine/wallet');
export const MineWalletTransactionsRoute = typedRoute('/mine/wallet/transactions');
