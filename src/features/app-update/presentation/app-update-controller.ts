/*
 * Holds the one state of the app update and moves it through checking, offering, downloading and
 * installing. Checks come from start-up, from resuming or from the user; they ask the repository,
 * and the outcome is published as a status with the version found. startUpdate always checks again
 * before it fetches, then compares the digest, looks once more whether the offer stands, and hands
 * the file to the host. Changes are merged into the current state, so a version stays known while
 * the status moves on. The installed version must be loaded before anything is asked.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { type AssetConfig, assetConfigProvider } from '@/core/config/asset-config';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { AppUpdateInfo } from '@/core/network/api/app-update/app-update-info';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { transferManagerProvider } from '@/core/network/transfer-manager';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provideController } from '@/core/state/provider';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { packageInfoProvider } from '@/shared/device/package-info';
import { permissionServiceProvider } from '@/shared/device/permission-service';
import { type AppUpdateState, isForced, isStillForced } from '@/shared/start-up/app-update-state';
import {
  APP_UPDATE_AUTO_CHECK,
  onlineBootstrapCoordinatorProvider,
} from '@/shared/start-up/online-bootstrap-coordinator';
import { onlineBootstrapGateProvider } from '@/shared/start-up/online-bootstrap-gate';
import { appUpdatePlatformServiceProvider } from '../data/app-update-platform-service';
import { type AppUpdateCheckSource, appUpdateRepositoryProvider } from '../data/app-update-repository-impl';

export const CHECK_FAILED = pick(
  '检查更新失败，请稍后重试',
  'Couldn’t check for updates. Please try again later',
);
const DOWNLOAD_FAILED = pick('下载失败，请稍后重试', 'Download failed. Please try again later');
/** A smaller step of the download is nobody's news. */
const LEAST_STEP = 0.01;

/**
 * The way of a new version to the device: asked for, offered, fetched, compared with its digest, handed to the system.
 * Whatever goes wrong is a state with a message; no call fails.
 */
export class AppUpdateController extends AsyncController<AppUpdateState> {
  /**
   * The keys must differ: an update calls whenLoaded, which may run a load inside it, and under a
   * shared key the update would wait for itself.
   */
  private readonly updating = new SingleFlight<'update' | 'load'>();
  /** The build that the user has been asked about. */
  private offeredBuild: number | null = null;

  protected override async load(): Promise<AppUpdateState> {
    const { version, buildNumber } = await this.ref.container.ask(packageInfoProvider);
    // A build number that isn't all digits counts as 0: '7' gives 7, '1.2' gives 0.
    const build = /^\d+$/.test(buildNumber) ? Number(buildNumber) : 0;
    // The memory may date from before an installation. A version that asks for build 7 still binds
    // build 3, but on build 7 it is dropped and the state starts idle.
    const { forced } = this.repository;
    const info = isStillForced(forced, build) ? forced : null;
    return {
      status: info ? 'forceUpdate' : 'idle',
      currentVersion: version,
      currentBuildNumber: build,
      info,
      progress: 0,
      errorMessage: null,
      isOnlineGateNotReady: false,
    };
  }

  checkOnStartup(): Promise<void> {
    return this.checkByItself('startup');
  }

  checkOnResume(): Promise<void> {
    return this.checkByItself('resume');
  }

  /** For a user who waits for the outcome. */
  async checkManually(): Promise<AppUpdateState> {
    const before = await this.whenLoaded();
    // Neither the half-hour pause nor a running update holds back a manual check; only the gate
    // does. When it is shut, status and version stay as they were.
    if ((await this.ref.container.read(onlineBootstrapGateProvider).evaluate()) === 'ready')
      await this.check('manual');
    else this.publish({ status: settled(before), errorMessage: null, isOnlineGateNotReady: true });
    return this.now;
  }

  /** Whether the user has yet to be asked about the optional update that is out. Answers true once for each. */
  async consumeOptionalPromptIfNeeded(): Promise<boolean> {
    // There must be no await between this read and the note of the build below, or two callers
    // could both be told true.
    const { status, info } = this.now;
    if (status !== 'optionalUpdate' || !info || info.latestVersionCode === this.offeredBuild) return false;
    this.offeredBuild = info.latestVersionCode;
    return true;
  }

  /** Fetches and installs the version that is out. Whoever calls while that goes on joins it. */
  startUpdate(): Promise<void> {
    return this.updating.run('update', async () => {
      await this.whenLoaded();
      // It may have been withdrawn since it was offered.
      await this.check('manual');
      // A failed check leaves the version in place, so the update goes on with the last one known.
      // Only an answer without a version stops it here.
      const { info } = this.now;
      if (info) await this.downloadAndInstall(info);
    });
  }

  // ── checking ────────────────────────────────────────────────────────────────────────────────────────────────────

  private async checkByItself(source: AppUpdateCheckSource): Promise<void> {
    await this.whenLoaded();
    // What is being fetched is what a check would find.
    if (this.repository.wasJustChecked || this.updating.isRunning('update')) return;
    const result = await this.ref.container
      .read(onlineBootstrapCoordinatorProvider)
      .runTask(APP_UPDATE_AUTO_CHECK, 'postFirstFrameWarmup', () => this.check(source));
    // What the service throws is already turned into a state by check, so this is for failures
    // that got past it.
    if (result.status !== 'failure') return;
    Log.e('自动检查更新任务异常', result.error);
    this.failCheck(CHECK_FAILED, this.now);
  }

  private async check(source: AppUpdateCheckSource): Promise<void> {
    // Taken before the status becomes 'checking', so that a failed check has something to go back
    // to.
    const before = this.now;
    this.publish({ status: 'checking', errorMessage: null, isOnlineGateNotReady: false });
    try {
      const info = await this.repository.checkUpdate(
        source,
        before.currentVersion,
        before.currentBuildNumber,
      );
      // Who asks learns the answer where they asked.
      if (source === 'manual') this.offeredBuild = info?.latestVersionCode ?? this.offeredBuild;
      if (info) this.publish({ status: offerOf(info), info });
      else this.publish({ status: 'upToDate', info: null });
    } catch (error) {
      if (error instanceof ApiException) Log.e('检查更新业务异常', error);
      else if (error instanceof NetworkException) Log.e('检查更新网络异常', error);
      else Log.e('检查更新未知异常', error);
      this.failCheck(userWordsOf(error) ?? CHECK_FAILED, before);
    }
  }

  /** What was known before still is, unless a download has gone on meanwhile. */
  private failCheck(errorMessage: string, before: AppUpdateState): void {
    const { forced } = this.repository;
    // A stored forced version goes first, so losing the network never loosens it. Otherwise a
    // status still at 'checking' goes back to the earlier one, while a 'downloading' that came in
    // between is left alone.
    if (isStillForced(forced, before.currentBuildNumber))
      this.publish({ status: 'forceUpdate', info: forced, errorMessage });
    else this.publish({ status: settled(this.now.status === 'checking' ? before : this.now), errorMessage });
  }

  // ── updating ────────────────────────────────────────────────────────────────────────────────────────────────────

  private async downloadAndInstall(info: AppUpdateInfo): Promise<void> {
    const { container } = this.ref;
    const url = addressOf(info.downloadUrl, container.read(assetConfigProvider));
    // The offer's status is kept, not 'downloadFailed', since nothing was fetched; the message is
    // shown in its place.
    if (!/^https?:/i.test(url))
      return this.publish({
        status: offerOf(info),
        errorMessage: pick(
          '更新包地址不可用，请稍后重试',
          'The update can’t be downloaded right now. Please try again later',
        ),
      });
    // The version code in the name keeps packages of different versions apart and lets a later try
    // find the one already fetched.
    const path = `app_updates/morvane_${info.latestVersionCode}.apk`;
    try {
      // A matching file from an earlier try skips the download and the second look at the offer,
      // as startUpdate has only just checked.
      if (!(await this.isRightPackage(path, info))) {
        await this.download(url, path);
        // No failure to report here: isStillOffered has already published the new outcome.
        if (!(await this.isStillOffered(info))) return;
        if (!(await this.isRightPackage(path, info))) {
          await container
            .read(deviceFilesProvider)
            .delete(path)
            .catch((error) => Log.w('删除无效安装包失败', error));
          return this.fail(
            pick('安装包校验失败，请重新下载', 'The package is damaged. Please download it again'),
          );
        }
      }
    } catch (error) {
      Log.e('下载更新包失败', error);
      return this.fail(userWordsOf(error) ?? DOWNLOAD_FAILED);
    }
    // Outside the try, so that trouble with the installation isn't reported as a failed download.
    await this.install(info, path);
  }

  /** A download takes long enough for the version to be taken back. Without an answer the last one holds. */
  private async isStillOffered({ latestVersionCode, fileHash }: AppUpdateInfo): Promise<boolean> {
    const { currentVersion, currentBuildNumber } = this.now;
    try {
      // Asks the repository directly, because check would put 'checking' in place of the
      // download's status.
      const info = await this.repository.checkUpdate('manual', currentVersion, currentBuildNumber);
      // The digest counts as well as the code: version 7 announced again with another digest is
      // another package, and the one fetched is not installed.
      if (info?.latestVersionCode === latestVersionCode && info.fileHash === fileHash) return true;
      this.publish({ status: info ? offerOf(info) : 'upToDate', info });
      return false;
    } catch (error) {
      Log.w('安装前复核更新失败', error);
      return true;
    }
  }

  private isRightPackage(path: string, { fileHash }: AppUpdateInfo): Promise<boolean> {
    return this.ref.container.read(appUpdatePlatformServiceProvider).hasDigest(path, fileHash);
  }

  private async download(url: string, path: string): Promise<void> {
    this.publish({ status: 'downloading', progress: 0, errorMessage: null });
    const task = this.ref.container.read(transferManagerProvider).downloadFile(url, path);
    const stopListening = task.listen(({ progress }) => {
      // A check may have said something else in between.
      const isNews = this.now.status !== 'downloading' || progress === 1;
      // From 0.50, a move to 0.505 is dropped and one to 0.52 is published. The final 1 gets
      // through however small the step.
      if (isNews || progress - this.now.progress >= LEAST_STEP)
        this.publish({ status: 'downloading', progress });
    });
    await task.ended;
    stopListening();
    // The end of a task doesn't mean success, so the status decides. The error is caught in
    // downloadAndInstall and becomes the failure message.
    if (task.status !== 'completed') throw new Error(task.error ?? task.status);
  }

  private async install(info: AppUpdateInfo, path: string): Promise<void> {
    const { container } = this.ref;
    // Asked for only once the right package is there. A refusal leaves the file, so the next try
    // needs no download.
    if (!(await container.read(permissionServiceProvider).requestInstallPackages()))
      return this.fail(
        pick('请允许安装未知应用后重试', 'Allow this app to install unknown apps, then try again'),
      );
    // Published before the handover, since the system's installer may cover the app from then on.
    this.publish({ status: 'downloadCompleted', progress: 1, errorMessage: null });
    try {
      await container.read(appUpdatePlatformServiceProvider).installApk(path);
    } catch (error) {
      Log.e('拉起安装失败', error);
      // Stored again so that the next start still finds the version binding.
      if (isForced(info)) this.repository.keepForced(info);
      this.fail(pick('拉起安装失败，请稍后重试', 'Couldn’t start the installation. Please try again later'));
    }
  }

  private fail(errorMessage: string): void {
    this.publish({ status: 'downloadFailed', errorMessage });
  }

  // ── state ───────────────────────────────────────────────────────────────────────────────────────────────────────

  private get repository() {
    return this.ref.container.read(appUpdateRepositoryProvider);
  }

  /** The host may have failed to name the installed version. It is asked again. */
  private async whenLoaded(): Promise<AppUpdateState> {
    // Only a failed load is repeated, and callers at the same time share the attempt. If it fails
    // too, the error reaches them and the state stays 'error' for the next call to retry.
    if (this.state.status === 'error')
      await this.updating.run('load', async () => {
        this.state = AsyncValue.data(await this.load());
      });
    return this.ref.container.future(appUpdateControllerProvider);
  }

  /**
   * There is data only after a load has succeeded, and the cast doesn't check that.
   */
  private get now(): AppUpdateState {
    return this.state.data as AppUpdateState;
  }

  /**
   * Fields that are left out keep their values. An old message therefore stays until a change sets
   * errorMessage to null.
   */
  private publish(change: Partial<AppUpdateState>): void {
    this.state = AsyncValue.data({ ...this.now, ...change });
  }
}

const offerOf = (info: AppUpdateInfo) => (isForced(info) ? 'forceUpdate' : 'optionalUpdate');

/** Where a check that came to nothing leaves the state. */
const settled = ({ status }: AppUpdateState) => (status === 'checking' ? 'idle' : status);

function addressOf(address: string | null, { cdnPrefix }: AssetConfig): string {
  // With the prefix 'P/', '/new.apk' becomes 'P/new.apk': the leading slash is dropped because the
  // prefix is expected to end in one. An address that starts with 'http' is used as it is.
  if (!address || !cdnPrefix || address.startsWith('http')) return address ?? '';
  return cdnPrefix + address.replace(/^\//, '');
}

export const appUpdateControllerProvider = provideController(
  'appUpdateControllerProvider',
  () => new AppUpdateController(),
  { keep: 'app' },
);
