import { clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { type AppUpdateApi, appUpdateApiProvider } from '@/core/network/api/app-update/app-update-api';
import { AppUpdateInfo } from '@/core/network/api/app-update/app-update-info';
import { provide } from '@/core/state/provider';
import { type StorageService, storageServiceProvider } from '@/core/storage/storage-service';
import { isForced } from '@/shared/start-up/app-update-state';

/** Why the service is asked, by the number that it knows. */
const sources = { startup: 1, resume: 2, manual: 3 };
export type AppUpdateCheckSource = keyof typeof sources;

const LAST_CHECK_KEY = 'app_update_last_check_at';
const FORCED_KEY = 'app_update_force_info';
const PAUSE_MS = 30 * 60_000;

/** Asks for the newest version, and remembers one that is forced, so that it holds without the network too. */
export class AppUpdateRepositoryImpl {
  private asked = 0;
  private newest: { readonly number: number; readonly info: AppUpdateInfo | null } = {
    number: 0,
    info: null,
  };

  constructor(
    private readonly api: AppUpdateApi,
    private readonly storage: StorageService,
  ) {}

  /** Null when there is no newer version. */
  async checkUpdate(
    source: AppUpdateCheckSource,
    versionName: string,
    versionCode: number,
  ): Promise<AppUpdateInfo | null> {
    const number = ++this.asked;
    const question = { platform: 1, versionName, versionCode, checkSource: sources[source] };
    const answer = await this.api.checkUpdate(question);
    // Whoever was asked later and answered sooner knows better.
    if (number < this.newest.number) return this.newest.info;
    void this.storage.setInt(LAST_CHECK_KEY, clock.now());
    const info = answer?.hasUpdate ? answer : null;
    this.newest = { number, info };
    if (isForced(info)) this.keepForced(info as AppUpdateInfo);
    else void this.storage.remove(FORCED_KEY);
    return info;
  }

  /** A time to come was written by a clock that went wrong, and counts as none. */
  get wasJustChecked(): boolean {
    const age = clock.now() - (this.storage.getInt(LAST_CHECK_KEY) ?? Number.NEGATIVE_INFINITY);
    return age >= 0 && age < PAUSE_MS;
  }

  get forced(): AppUpdateInfo | null {
    const text = this.storage.getString(FORCED_KEY);
    if (!text) return null;
    try {
      return AppUpdateInfo.fromJson(JSON.parse(text));
    } catch (error) {
      Log.e('解析强更缓存失败', error);
      return null;
    }
  }

  keepForced(info: AppUpdateInfo): void {
    void this.storage.setString(FORCED_KEY, JSON.stringify(info));
  }
}

export const appUpdateRepositoryProvider = provide(
  'appUpdateRepositoryProvider',
  (ref) => new AppUpdateRepositoryImpl(ref.handle(appUpdateApiProvider), ref.handle(storageServiceProvider)),
  { keep: 'app' },
);
