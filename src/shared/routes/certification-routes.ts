/*
 * Declares the locations for proving who a user is, from the certification centre to the
 * settlement pages with their bank card and enterprise forms. Only two of them take fields.
 */
import { neededOneOf, query, queryFlag } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

export const MineCertificationCenterRoute = typedRoute('/mine/certification-center');
export const PersonalRealNameVerificationRoute = typedRoute('/mine/personal-real-name-verification', {
  forceForm: queryFlag('force-form'),
});
/**
 * `as const` keeps the three literal words, from which both the type and the route's accepted
 * values are drawn, so a status added here reaches both.
 */
export const realNameVerificationStatuses = ['submitted', 'success', 'failed'] as const;
export type RealNameVerificationStatus = (typeof realNameVerificationStatuses)[number];
export const RealNameVerificationStatusRoute = typedRoute('/mine/real-name-verification-status', {
  status: neededOneOf('status', ...realNameVerificationStatuses),
  reason: query('reason'),
});
export const AnchorQualificationVerificationRoute = typedRoute('/mine/anchor-qualification-verification');
export const SettlementAuthRoute = typedRoute('/mine/settlement-auth');
export const SettlementAuthAddBankCardRoute = typedRoute('/mine/settlement-auth/add-bank-card');
export const SettlementAuthAddEnterpriseRoute = typedRoute('/mine/settlement-auth/add-enterprise');
