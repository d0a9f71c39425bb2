/*
 * Declares the fixed locations of the anchor, partner and clan chief centres with their
 * withdrawals. None takes a field, so whatever their pages show has to come from elsewhere.
 */
import { typedRoute } from '@/router/typed-route';

export const MineAnchorCenterRoute = typedRoute('/mine/anchor-center');
export const MineAnchorWithdrawRoute = typedRoute('/mine/anchor-withdraw');
export const MineAnchorWithdrawRecordsRoute = typedRoute('/mine/anchor-withdraw-records');
export const MinePartnerCenterRoute = typedRoute('/mine/partner-center');
export const PartnerCenterTransactionDetailRoute = typedRoute('/mine/partner-center/transaction-detail');
export const MineClanChiefCenterRoute = typedRoute('/mine/clan-chief-center');
