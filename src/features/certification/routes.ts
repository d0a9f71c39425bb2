import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  AnchorQualificationVerificationRoute,
  MineCertificationCenterRoute,
  PersonalRealNameVerificationRoute,
  RealNameVerificationStatusRoute,
  SettlementAuthAddBankCardRoute,
  SettlementAuthAddEnterpriseRoute,
  SettlementAuthRoute,
} from '@/shared/routes/certification-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(MineCertificationCenterRoute, placeholder('认证中心', 'Certification centre')),
  pageRoute(PersonalRealNameVerificationRoute, placeholder('个人实名认证', 'Real-name verification')),
  pageRoute(RealNameVerificationStatusRoute, placeholder('实名认证状态', 'Verification status')),
  pageRoute(AnchorQualificationVerificationRoute, placeholder('主播资质认证', 'Anchor qualification')),
  pageRoute(SettlementAuthRoute, placeholder('结算认证', 'Settlement accounts')),
  pageRoute(SettlementAuthAddBankCardRoute, placeholder('添加银行卡', 'Add a bank card')),
  pageRoute(SettlementAuthAddEnterpriseRoute, placeholder('添加企业账户', 'Add a company account')),
];
