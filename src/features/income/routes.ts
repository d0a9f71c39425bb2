import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  MineAnchorCenterRoute,
  MineAnchorWithdrawRecordsRoute,
  MineAnchorWithdrawRoute,
  MineClanChiefCenterRoute,
  MinePartnerCenterRoute,
  PartnerCenterTransactionDetailRoute,
} from '@/shared/routes/income-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineAnchorCenterRoute, placeholder('主播中心', 'Anchor centre')),
  pageRoute(MineAnchorWithdrawRoute, placeholder('提现', 'Withdraw')),
  pageRoute(MineAnchorWithdrawRecordsRoute, placeholder('提现记录', 'Withdrawals')),
  pageRoute(MinePartnerCenterRoute, placeholder('合伙人中心', 'Partner centre')),
  pageRoute(PartnerCenterTransactionDetailRoute, placeholder('合伙人交易明细', 'Partner transactions')),
  pageRoute(MineClanChiefCenterRoute, placeholder('家族长中心', 'Clan chief centre')),
];
