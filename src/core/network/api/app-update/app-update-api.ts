import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, post } from '../endpoint';
import { AppUpdateInfo } from './app-update-info';

interface Asked {
  /** 1 is the only one. */
  readonly platform: number;
  readonly versionName: string;
  readonly versionCode: number;
  /** Why the app asks. */
  readonly checkSource: number;
}

const rows = {
  /** Asks without a token, so that nobody's sign-in can keep a new version from them. */
  checkUpdate: post('/p/channel/appUpdate/check', {
    body: ({ platform, versionName, versionCode, checkSource }: Asked) => ({
      platform,
      channel: 1,
      versionName,
      versionCode,
      checkSource,
    }),
    flags: () => ({ skipAuthHeader: true, skipAuthRefresh: true }),
    read: AppUpdateInfo.fromJson,
  }),
};

export type AppUpdateApi = ApiOf<typeof rows>;

export const appUpdateApiProvider = provide('appUpdateApiProvider', (ref): AppUpdateApi => apiOf(ref, rows), {
  keep: 'app',
});
