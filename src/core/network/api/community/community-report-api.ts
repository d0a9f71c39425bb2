/*
 * Reports a target to the service, with a reason from a fixed table and optional details. Nothing
 * is read from the answer.
 */
import { type ApiOf, post } from '../endpoint';
import { type CommunityTarget, targetFields } from './community-target';

export const communityReportCodes = {
  illegal: 'ILLEGAL',
  spam: 'SPAM',
  porn: 'PORN',
  verbalAttack: 'VERBAL_ATTACK',
  other: 'OTHER',
} as const;
export type CommunityReportType = keyof typeof communityReportCodes;

export interface CommunityReportCreateParams {
  readonly target: CommunityTarget;
  readonly reportType: CommunityReportType;
  readonly reportContent: string;
  readonly evidenceUrl: string | null;
}

export const communityReportRows = {
  createReport: post('/p/community/report/create', {
    sameWhenAskedAgain: true,
    // Blank details become undefined, and JSON leaves such keys out: a content of ' ' with a null
    // evidenceUrl sends just the target and the reportType.
    body: ({ target, reportType, reportContent, evidenceUrl }: CommunityReportCreateParams) => ({
      ...targetFields(target),
      reportType: communityReportCodes[reportType],
      reportContent: reportContent.trim() || undefined,
      evidenceUrl: evidenceUrl?.trim() || undefined,
    }),
    digits: ['targetId'],
  }),
};

export type CommunityReportApi = ApiOf<typeof communityReportRows>;
