/*
 * Sends a report through `ServiceCalls`, together with the text for a failure. Nothing is caught
 * here, so a rejected call reaches whoever awaits `createReport`.
 */
import { pick } from '@/core/l10n/pick';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type {
  CommunityReportApi,
  CommunityReportCreateParams,
} from '@/core/network/api/community/community-report-api';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

export class CommunityReportRepositoryImpl {
  constructor(
    private readonly api: CommunityReportApi,
    private readonly calls: ServiceCalls,
  ) {}

  async createReport(report: CommunityReportCreateParams): Promise<void> {
    // Picked on each call: the repository is kept for the app, and a text picked once would stay
    // in the language of that moment.
    const message = pick('举报失败，请稍后重试', 'Report failed. Please try again later.');
    await this.calls.make({ name: '社区举报', message, isAct: true }, () => this.api.createReport(report));
  }
}

export const communityReportRepositoryProvider = provide(
  'communityReportRepositoryProvider',
  (ref) => new CommunityReportRepositoryImpl(ref.handle(communityApiProvider).report, new ServiceCalls(ref)),
  { keep: 'app' },
);
