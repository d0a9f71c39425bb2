import { trimmed } from '../../../json/record';
import { Log } from '../../../log/log';
import { provide } from '../../../state/provider';
import { storageServiceProvider } from '../../../storage/storage-service';
import { type AsUser, asUser } from '../auth/auth-headers';
import { type ApiOf, apiOf, get, post } from '../endpoint';

/** Where the newest list lies on the device: whom nobody wants to hear in live chats. */
export const MUTED_PROFILE_IDS_KEY = 'live_chat_muted_profile_ids';

/** The users whom the signed-in one has reported, and doesn't want to hear of any more. */
const rows = {
  listReportUsers: get('/p/report-user/list', {
    ...asUser,
    read: (data) => (Array.isArray(data) ? data.map(trimmed).filter(Boolean) : []),
    empty: () => [],
  }),
  addReportUser: post('/p/report-user/add', {
    sameWhenAskedAgain: true,
    query: ({ userId }: { userId: string }) => ({ reportUserId: userId.trim() }),
  }),
};

export type ReportUserApi = ApiOf<typeof rows>;

export const reportUserApiProvider = provide(
  'reportUserApiProvider',
  (ref): ReportUserApi => {
    const api = apiOf(ref, rows);
    const storage = ref.handle(storageServiceProvider);
    return {
      ...api,
      /** Also keeps the list on the device. */
      async listReportUsers(ask: AsUser) {
        const ids = await api.listReportUsers(ask);
        if (!(await storage.setStringList(MUTED_PROFILE_IDS_KEY, ids)))
          throw new Error('The list of muted users could not be stored');
        Log.i(`[ReportUserApi] listReportUsers 已更新本地屏蔽名单 count=${ids.length}`);
        return ids;
      },
    };
  },
  { keep: 'app' },
);
