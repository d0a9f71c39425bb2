/*
 * Declares the locations under the user's own area, together with the public profile and the youth
 * mode's education pages. Field objects that several pages share are declared once above them, so
 * a change to one reaches all the routes that use it. Small values go in the path or the query;
 * the password steps pass theirs beside the location as `extra`. Several names and paths are
 * declared in other route files of this folder too, and a change has to be made in both places to
 * keep them equal.
 */
import { beside, needed, neededOneOf, query, queryFlag, segment, typedRoute } from '@/router/typed-route';
import { queryId, queryOneOf, segmentId } from './route-fields';

export const MineRoute = typedRoute('/mine');
export const UserProfileRoute = typedRoute('/user-profile', { userId: query('user-id') });

/**
 * The lists of followers, following and gifts need to be told whose they are, whereas
 * `UserProfileRoute` reads the same query name as an optional field.
 */
const ofUser = { userId: needed('user-id') };
export const MineFollowersRoute = typedRoute('/mine/followers', ofUser);
export const MineFollowingRoute = typedRoute('/mine/following', ofUser);
export const MineGiftListRoute = typedRoute('/mine/gifts', ofUser);
export const MinePostDraftsRoute = typedRoute('/mine/post-drafts');

export const MineWalletRoute = typedRoute('/mine/wallet');
export const MineWalletTransactionsRoute = typedRoute('/mine/wallet/transactions');

export const MineAnchorCenterRoute = typedRoute('/mine/anchor-center');
export const MineAnchorWithdrawRoute = typedRoute('/mine/anchor-withdraw');
export const MineAnchorWithdrawRecordsRoute = typedRoute('/mine/anchor-withdraw-records');
export const MinePartnerCenterRoute = typedRoute('/mine/partner-center');
export const PartnerCenterTransactionDetailRoute = typedRoute('/mine/partner-center/transaction-detail');
export const MineClanChiefCenterRoute = typedRoute('/mine/clan-chief-center');

export const MineCertificationCenterRoute = typedRoute('/mine/certification-center');
export const PersonalRealNameVerificationRoute = typedRoute('/mine/personal-real-name-verification', {
  forceForm: queryFlag('force-form'),
});
/**
 * Without `as const` the words would widen to `string`, and the type below would accept any text.
 */
export const realNameVerificationStatuses = ['submitted', 'success', 'failed'] as const;
/**
 * Derived from the list, so a word added there widens this type and the route's check together.
 */
export type RealNameVerificationStatus = (typeof realNameVerificationStatuses)[number];
/**
 * The status has to be one of the listed words. The reason is optional and not tied to `failed` by
 * its type, so a page must cope with a failure that gives none.
 */
export const RealNameVerificationStatusRoute = typedRoute('/mine/real-name-verification-status', {
  status: neededOneOf('status', ...realNameVerificationStatuses),
  reason: query('reason'),
});
export const AnchorQualificationVerificationRoute = typedRoute('/mine/anchor-qualification-verification');
export const SettlementAuthRoute = typedRoute('/mine/settlement-auth');
export const SettlementAuthAddBankCardRoute = typedRoute('/mine/settlement-auth/add-bank-card');
export const SettlementAuthAddEnterpriseRoute = typedRoute('/mine/settlement-auth/add-enterprise');

/**
 * Read by `digits`: " 123 " becomes "123", while letters or a 20th digit give null.
 */
const ofAnchor = { anchorId: segmentId() };
export const MineFanClubListRoute = typedRoute('/mine/fan-clubs');
export const MineFanClubDetailRoute = typedRoute('/mine/fan-club/:anchorId', {
  ...ofAnchor,
  pageTitle: query('page-title'),
});
export const MineFanClubLevelRulesRoute = typedRoute('/mine/fan-club/:anchorId/level-rules', ofAnchor);
export const MineFanClubOwnRoute = typedRoute('/mine/my-fan-club/:anchorId', ofAnchor);
export const MineFanClubManageRoute = typedRoute('/mine/my-fan-club/:anchorId/manage', ofAnchor);
export const MineAnchorFanClubMemberSearchRoute = typedRoute(
  '/mine/fan-club/member-search/:anchorId',
  ofAnchor,
);
/**
 * Here the anchor is an optional query and not a part of the path, accepted under either spelling.
 * A period outside the three words counts as absent.
 */
export const MineFanAssistRankRoute = typedRoute('/mine/fan-assist-rank', {
  period: queryOneOf('period', 'daily', 'weekly', 'monthly'),
  anchorId: { ...queryId('anchorId'), readFrom: ['anchor-id', 'anchorId'] },
});

export const SettingsRoute = typedRoute('/mine/settings');
export const AboutUsRoute = typedRoute('/mine/about-us');
export const AccountAndSecurityRoute = typedRoute('/mine/account-and-security');
export const AccountCancellationRoute = typedRoute('/mine/account-cancellation');
export const MineAccountSwitchingRoute = typedRoute('/mine/account-switching');
export const EditProfileRoute = typedRoute('/mine/edit-profile');
export const EditNicknameRoute = typedRoute('/mine/edit-profile/nickname');
export const SetPasswordRoute = typedRoute('/mine/account-management/set-password');

/**
 * Handed from the password page to the code page beside the location, so neither the number nor
 * the password is a field of its path or query.
 */
export interface SetPasswordVerifyCodeArgs {
  /** Where the verification code was sent. */
  readonly mobile: string;
  /** The new password. */
  readonly password: string;
  /**
   * Required, so whoever opens the page must supply it; the type sets no range.
   */
  readonly countdownSeconds: number;
}

/**
 * The empty object holds the place of the fields, because the options come third.
 */
export const SetPasswordVerifyCodeRoute = typedRoute(
  '/mine/account-management/set-password/verify-code',
  {},
  { extra: beside<SetPasswordVerifyCodeArgs>() },
);

export const YouthModeRoute = typedRoute('/mine/youth-mode');
export const YouthModePasswordSetupRoute = typedRoute('/mine/youth-mode/password');
/** The extra is the password that was just chosen. */
export const YouthModePasswordConfirmRoute = typedRoute(
  '/mine/youth-mode/password/confirm',
  {},
  { extra: beside<string>() },
);
export const YouthModePasswordUnlockRoute = typedRoute('/mine/youth-mode/password/unlock');
/**
 * The education pages stand under `/youth-mode`, not `/mine/youth-mode`, so a test for one prefix
 * misses the other.
 */
export const YouthEducationRoute = typedRoute('/youth-mode/education');
export const YouthEducationPlayerRoute = typedRoute('/youth-mode/education/player/:videoId', {
  videoId: segment(),
});

export const MinePrettyNumberStoreRoute = typedRoute('/mine/pretty-number-store');
export const MineLevelCenterRoute = typedRoute('/mine/level-center', { tab: query('tab') });
export const MineLevelRulesRoute = typedRoute('/mine/level-rules/:kind', { kind: segment() });
