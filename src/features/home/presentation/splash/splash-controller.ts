/**
 * The first seconds of a run: the user's consent, then the brand's picture or an advertisement while it is found out who
 * is signed in, then home. Nothing that fails on the way stops it.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { Deadline } from '@/core/async/deadline';
import { deferred } from '@/core/async/deferred';
import { fetchSurely } from '@/core/async/fetch-surely';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { preferencesStoreProvider } from '@/core/storage/preferences-store';
import { appLifecycleChannel } from '@/host/channels/app-lifecycle';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { authControllerProvider } from '@/shared/ports/auth';
import { HomeRoute, SplashRoute } from '@/shared/routes/home-routes';
import { PRIVACY_CONSENT_KEY } from '@/shared/start-up/privacy-consent';
import type { SplashAdvertisement } from '../../domain/splash-advertisement';

/**
 * The brand's picture is shown when nothing else has been found by then. A slow phone needs most of it for the code and the
 * database alone, and would never show an advertisement with less.
 */
const CHOICE_MS = 1500;
const STILL_MS = 3000;
/** An advertisement that moves must be heard of within this time. */
const SILENCE_MS = 15_000;
/** Whoever isn't known by then goes on as a guest, and is known later. */
const RESTORE_MS = 5000;

export type SplashState =
  | { readonly face: 'blank' }
  /** `isUnsaved`: the yes couldn't be stored. */
  | { readonly face: 'consent'; readonly isSaving: boolean; readonly isUnsaved: boolean }
  | {
      readonly face: 'picture';
      /** Null for the brand's own picture. */
      readonly advertisement: SplashAdvertisement | null;
      /** Null for what ends by itself. */
      readonly secondsLeft: number | null;
      readonly canSkip: boolean;
    };

export class Splash extends Controller<SplashState> {
  private readonly display = deferred<void>();
  private stopClock: Cancel = () => {};
  private isOver = false;

  protected override build(): SplashState {
    const hasAgreed = this.preferences.get(PRIVACY_CONSENT_KEY) === true;
    return hasAgreed ? { face: 'blank' } : { face: 'consent', isSaving: false, isUnsaved: false };
  }

  protected override start(): void {
    this.ref.onDispose(() => this.stopClock());
    if (this.state.face === 'blank') void this.run(false);
  }

  // ── consent ───────────────────────────────────────────────────────────────────────────────────────────────────

  async accept(): Promise<void> {
    if (this.state.face !== 'consent' || this.state.isSaving) return;
    this.state = { face: 'consent', isSaving: true, isUnsaved: false };
    if (!(await this.preferences.set(PRIVACY_CONSENT_KEY, true))) {
      Log.w('隐私声明同意状态保存失败，保持弹窗等待用户重试');
      this.state = { face: 'consent', isSaving: false, isUnsaved: true };
      return;
    }
    this.state = { face: 'blank' };
    await this.run(true);
  }

  /** Nothing is stored, so the next start asks again. */
  refuse(): void {
    this.ref.container
      .handle(hostBridgeProvider)
      .invoke(appLifecycleChannel, 'close')
      .catch((error) => Log.w('[Splash] the app can’t be closed', error));
  }

  // ── the way home ──────────────────────────────────────────────────────────────────────────────────────────────

  private async run(hasJustAgreed: boolean): Promise<void> {
    const { container } = this.ref;
    const isSignedIn = this.restoreAuthentication();
    const tasks = fetchSurely(() => import('./splash-tasks'));
    // First of all, since it is waited for.
    const advertisement = tasks.then(({ findAdvertisement }) => findAdvertisement(container));
    tasks
      .then(({ prepareApp }) => prepareApp(container, isSignedIn, hasJustAgreed))
      .catch((error) => Log.w('[Splash] start-up tasks failed', error));
    this.show(await withTimeOut(advertisement, CHOICE_MS).catch(() => null));
    await Promise.all([isSignedIn, this.display.promise]);
    this.isOver = true;
    this.goHome();
  }

  /** A page that comes while the last one is on its way out shares its splash, and may find it over. */
  opened(): void {
    if (this.isOver) this.goHome();
  }

  private goHome(): void {
    const router = this.ref.container.handle(goRouterProvider);
    if (this.ref.isCurrent && router.location.path === SplashRoute.pattern) router.go(HomeRoute.to({}));
  }

  private async restoreAuthentication(): Promise<boolean> {
    try {
      return (await withTimeOut(this.ref.container.future(authControllerProvider), RESTORE_MS)) !== null;
    } catch (error) {
      Log.w('启动认证状态恢复失败，进入公开首页', error);
      return false;
    }
  }

  // ── what is shown ─────────────────────────────────────────────────────────────────────────────────────────────

  private show(advertisement: SplashAdvertisement | null): void {
    this.state = { face: 'picture', advertisement, secondsLeft: null, canSkip: true };
    if (advertisement && !advertisement.isStill) this.hearOfAdvertisement();
    else this.countDown(Deadline.in(STILL_MS));
  }

  private countDown(end: Deadline): void {
    const secondsLeft = Math.ceil(end.left / 1000);
    if (secondsLeft === 0) return this.end();
    this.change({ secondsLeft });
    this.setClock(end.left % 1000 || 1000, () => this.countDown(end));
  }

  /** An advertisement that moves says that it goes on, for so long at least. */
  hearOfAdvertisement(forMs = 0): void {
    this.setClock(forMs + SILENCE_MS, () => this.end());
  }

  advertisementFailed(): void {
    if (this.state.face !== 'picture' || !this.state.canSkip) return;
    Log.w('开屏广告播放失败，降级本地开屏');
    this.show(null);
  }

  /** The user has seen enough, or the advertisement has ended. What was shown last stays until home is there. */
  end(): void {
    this.stopClock();
    this.change({ canSkip: false });
    this.display.resolve();
  }

  private setClock(ms: number, run: () => void): void {
    this.stopClock();
    this.stopClock = clock.after(ms, run);
  }

  private change(part: Partial<Extract<SplashState, { face: 'picture' }>>): void {
    if (this.state.face === 'picture') this.state = { ...this.state, ...part };
  }

  private get preferences() {
    return this.ref.container.handle(preferencesStoreProvider);
  }
}

export const splashProvider = provideController('splashProvider', () => new Splash());
