import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { appUpdateControllerProvider } from '../ports/app-update';
import { oneClickLoginPrewarmProvider } from '../ports/auth';
import { onlineBootstrapCoordinatorProvider } from './online-bootstrap-coordinator';

/** What runs while the splash is shown, and the look for an update right after. Each runs once, whoever calls. */
export class StartupInitialization {
  private started: Promise<void> | null = null;
  private updateCheck: Promise<void> | null = null;

  constructor(private readonly container: Container) {}

  /** `isSignedIn` ends when it is known whether a signed-in account was restored. */
  start(isSignedIn: Promise<boolean>): Promise<void> {
    this.started ??= this.run(isSignedIn);
    return this.started;
  }

  /** The splash must not be disturbed by an update that an earlier look has found no way to ask for. */
  suppressDeferredUpdateCheckUntilAfterSplash(): void {
    this.coordinator.cancelDeferredTask();
  }

  checkUpdateAfterSplash(): Promise<void> {
    this.updateCheck ??= orWarn('开屏关闭后启动更新检查失败', () =>
      this.container.handle(appUpdateControllerProvider).checkOnStartup(),
    );
    return this.updateCheck;
  }

  private async run(isSignedIn: Promise<boolean>): Promise<void> {
    this.suppressDeferredUpdateCheckUntilAfterSplash();
    await Promise.all([
      orWarn('开屏阶段 App SDK 初始化失败', () => this.bootstrapApp()),
      this.prewarmOneClickForGuest(isSignedIn),
    ]);
  }

  /** The SDKs' code is fetched here: no page of the start needs it. */
  private async bootstrapApp(): Promise<void> {
    const { appBootstrapProvider } = await import('./app-bootstrap');
    await this.container.read(appBootstrapProvider).init();
  }

  private async prewarmOneClickForGuest(isSignedIn: Promise<boolean>): Promise<void> {
    if (await isSignedIn) return;
    const result = await this.coordinator.runTask('auth-one-click-login-prewarm', 'onlineCritical', () =>
      this.container.read(oneClickLoginPrewarmProvider).getOrPrefetch(),
    );
    if (result.status === 'failure') {
      Log.w('开屏阶段一键登录预热失败，登录页将按需重试', result.error);
    }
  }

  private get coordinator() {
    return this.container.read(onlineBootstrapCoordinatorProvider);
  }
}

async function orWarn(warning: string, work: () => Promise<unknown>): Promise<void> {
  try {
    await work();
  } catch (error) {
    Log.w(warning, error);
  }
}

export const startupInitializationProvider = provide(
  'startupInitializationProvider',
  ({ container }) => new StartupInitialization(container),
  { keep: 'app' },
);
