import { provide } from '../../state/provider';
import { type ApiOf, apiOf, post } from './endpoint';

/** The users whom the signed-in one has reported, and doesn't want to hear of any more. */
const rows = {
  addReportUser: post('/p/report-user/add', {
    query: ({ userId }: { userId: string }) => ({ reportUserId: userId.trim() }),
  }),
};

export type ReportUserApi = ApiOf<typeof rows>;

export const reportUserApiProvider = provide(
  'reportUserApiProvider',
  (ref): ReportUserApi => apiOf(ref, rows),
  { keep: 'app' },
);
