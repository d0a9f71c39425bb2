/*
 * Holds the scenes and reasons that a user can choose in a report, and turns a filled-in form into
 * the kind and text for the service. The two tables feed both the choices on show and `reportOf`,
 * so a label reads the same in either place.
 */
import { pick } from '@/core/l10n/pick';
import type { CommunityReportType } from '@/core/network/api/community/community-report-api';

const scenes = {
  livePublicChat: ['直播间公聊', 'Live public chat'],
  videoLive: ['视频直播', 'Video live'],
  privateChat: ['私信聊天', 'Private message'],
  profile: ['个人资料', 'Profile'],
} as const;

/** Where it has happened. */
export type CommunityUserReportScene = keyof typeof scenes;

/**
 * The kind for the service comes first, then the two labels. Several reasons share a kind, so only
 * the label in the text tells them apart. The order counts: it decides which kind wins when
 * several are chosen.
 */
const reasons = {
  porn: ['porn', '色情低俗', 'Sexual or vulgar content'],
  drivingSmoking: ['illegal', '驾驶吸烟', 'Driving or smoking'],
  politicalRumor: ['illegal', '政治谣言', 'Political rumors'],
  verbal: ['verbalAttack', '言语违规', 'Verbal violations'],
  minor: ['illegal', '未成年人', 'Minors'],
  adHarassment: ['spam', '广告骚扰', 'Ads or harassment'],
  blackScreen: ['other', '黑屏挂机', 'Black screen / AFK'],
  other: ['other', '其它', 'Other'],
} as const satisfies Record<string, readonly [CommunityReportType, string, string]>;

export type ReportReason = keyof typeof reasons;

export interface ReportChoice<T> {
  readonly value: T;
  readonly label: string;
}

export const sceneChoices = (): readonly ReportChoice<CommunityUserReportScene>[] =>
  Object.entries(scenes).map(([value, [zh, en]]) => ({
    value: value as CommunityUserReportScene,
    label: pick(zh, en),
  }));

export const reasonChoices = (): readonly ReportChoice<ReportReason>[] =>
  Object.entries(reasons).map(([value, [, zh, en]]) => ({
    value: value as ReportReason,
    label: pick(zh, en),
  }));

export interface ReportForm {
  readonly scene: CommunityUserReportScene;
  /** At least one, in any order. */
  readonly reasons: ReadonlySet<ReportReason>;
  readonly description: string;
}

/** What the service is told. The kind is that of the first chosen reason as they are listed, not as they were tapped. */
export function reportOf({ scene, reasons: chosen, description }: ReportForm): {
  readonly reportType: CommunityReportType;
  readonly reportContent: string;
} {
  // Filtering the table, not walking the set, gives the listed order: `other` tapped before
  // `minor` still yields `minor` first, and so the kind `illegal`.
  const listed = reasonChoices().filter(({ value }) => chosen.has(value));
  const labels = listed.map(({ label }) => label).join(',');
  // An empty part is dropped below. In English, a profile with those two reasons and a blank
  // description gives `Scene:Profile；Reasons:Minors,Other`.
  const parts = [
    pick('场景:', 'Scene:') + sceneChoices().find(({ value }) => value === scene)?.label,
    labels && pick('理由:', 'Reasons:') + labels,
    description.trim() && pick('描述:', 'Details:') + description.trim(),
  ];
  // With no reason chosen the kind falls back to that of `other`.
  return {
    reportType: reasons[listed[0]?.value ?? 'other'][0],
    reportContent: parts.filter(Boolean).join('；'),
  };
}
