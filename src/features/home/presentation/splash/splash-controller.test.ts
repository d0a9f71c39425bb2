import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { IndexImgDto } from '@/core/network/api/home/home-api';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import type { PageStack } from '@/router/page-stack';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { authControllerProvider } from '@/shared/ports/auth';
import { PRIVACY_CONSENT_KEY } from '@/shared/start-up/privacy-consent';
import { startupInitializationProvider } from '@/shared/start-up/startup-initialization';
import { type HomeRepositoryImpl, homeRepositoryProvider } from '../../data/home-repository';
import { IndexImg } from '../../domain/index-img';
import { splashProvider } from './splash-controller';

const clock = testClock();
const warnings: string[] = [];
beforeEach(() => {
  // The list is shared by all tests, and is emptied so that each one sees its own warnings only.
  warnings.length = 0;
  vi.spyOn(Log, 'w').mockImplementation((text) => void warnings.push(text));
});
afterEach(() => {
  vi.restoreAllMocks();
});

const picture = (imgUrl: string) => IndexImg.of(IndexImgDto.fromJson({ imgUrl }));
/**
 * A request that stays open for good, so that only a time limit can end the wait for it.
 */
const never = () => new Promise<never>(() => {});
async function* nothing() {}

interface Phone {
  readonly hasAgreed?: boolean;
  readonly newest?: () => Promise<IndexImg | null>;
  readonly cached?: () => Promise<IndexImg | null>;
  readonly user?: AsyncValue<null>;
  /** Whether the device takes what it is given to keep. */
  readonly saves?: () => boolean;
}

/**
 * Builds a fresh stack on the splash, with consent given, no advertisement and a guest unless told
 * otherwise, and returns once the first steps have run.
 */
async function start({
  hasAgreed = true,
  newest = async () => null,
  cached = async () => null,
  user = AsyncValue.data(null),
  saves = () => true,
}: Phone = {}) {
  const preferences = new PreferencesStore(hasAgreed ? [[PRIVACY_CONSENT_KEY, 'true']] : [], async () => {
    // Throwing here makes the save fail, which the controller sees as a false answer from set.
    if (!saves()) throw new Error('full');
  });
  const invoke = vi.fn(async () => {});
  const startUp = vi.fn(async () => {});
  let stack: PageStack;
  // The router override is a function because the stack it returns is only assigned once
  // openTestStack is done.
  ({ stack } = openTestStack('/splash', [
    override(goRouterProvider, () => stack),
    override(preferencesStoreProvider, () => preferences),
    override(hostBridgeProvider, () => ({ invoke }) as never),
    override(authControllerProvider, () => user),
    override(
      startupInitializationProvider,
      () => ({ start: startUp, suppressDeferredUpdateCheckUntilAfterSplash: () => {} }) as never,
    ),
    override(
      homeRepositoryProvider,
      () =>
        ({
          refreshSplashAdvertisement: newest,
          getCachedSplashAdvertisement: cached,
          watchIndexImgs: nothing,
          watchHomeLiveRooms: nothing,
          watchHomeLiveTypeOptions: nothing,
          watchHomeHotSalesProducts: nothing,
        }) as Partial<HomeRepositoryImpl> as HomeRepositoryImpl,
    ),
  ]));
  // Listening stands in for the page that watches the splash. Calling leave gives that up, and
  // with it the running splash.
  const leave = stack.container.listen(splashProvider, () => {});
  const splash = stack.container.handle(splashProvider);
  const state = () => stack.container.read(splashProvider);
  const pass = async (ms: number) => {
    // The controller imports its tasks while it runs, and the test clock doesn't drive module
    // loading. They have to settle before time is moved on.
    await vi.dynamicImportSettled();
    await clock.pass(ms);
  };
  await pass(0);
  return { splash, state, leave, stack, pass, preferences, invoke, startUp };
}

it('counts the brand’s picture down and leads home', async () => {
  const { state, stack, pass, startUp } = await start();
  const left: unknown[] = [];
  for (const _ of [1, 2, 3]) {
    left.push(state());
    expect(stack.location.path).toBe('/splash');
    await pass(1000);
  }
  // The picture has 3000 ms, rounded up to whole seconds: 3 at once, 2 after one second, 1 after
  // two. The third second leads home.
  expect(left).toMatchObject([3, 2, 1].map((secondsLeft) => ({ secondsLeft })));
  expect(stack.location.path).toBe('/');
  expect(startUp).toHaveBeenCalledOnce();
});

it('waits for the consent, and begins when the device has kept it', async () => {
  let hasRoom = false;
  const newest = vi.fn(async () => null);
  const { splash, state, pass, preferences, invoke } = await start({
    hasAgreed: false,
    newest,
    saves: () => hasRoom,
  });
  // Nothing is timed before the consent, so even a minute leaves the notice where it is.
  await pass(60_000);
  splash.refuse();
  expect(invoke).toHaveBeenCalledWith(expect.anything(), 'close');
  expect(preferences.get(PRIVACY_CONSENT_KEY)).toBeNull();

  await splash.accept();
  expect(state()).toEqual({ face: 'consent', isSaving: false, isUnsaved: true });
  expect(newest).not.toHaveBeenCalled();

  hasRoom = true;
  void splash.accept();
  // The second yes finds the first still being saved and returns, which is why the advertisement
  // is asked for once.
  void splash.accept();
  await pass(0);
  expect(state()).toMatchObject({ face: 'picture', advertisement: null });
  expect(newest).toHaveBeenCalledOnce();
  expect(preferences.get(PRIVACY_CONSENT_KEY)).toBe(true);
});

it('shows the newest advertisement, or the last one when the service is late or fails', async () => {
  const cached = async () => picture('/old.png');
  const imageOf = async (newest: () => Promise<IndexImg | null>) => {
    const { state, pass } = await start({ newest, cached });
    // After 500 ms the tasks give up on the network and take the cached picture, well before the
    // controller's own limit of 1500.
    await pass(500);
    const shown = state();
    return shown.face === 'picture' ? shown.advertisement?.address : shown.face;
  };
  expect(await imageOf(async () => picture('/new.png'))).toBe('/new.png');
  // An answer of null is the service saying that there is no advertisement, so the cached one
  // isn't used.
  expect(await imageOf(async () => null)).toBeUndefined();
  expect(await imageOf(never)).toBe('/old.png');
  expect(await imageOf(() => Promise.reject(new Error('no')))).toBe('/old.png');
  // One warning is for the late service and one for the failing one. The two answers that came in
  // time give none.
  expect(warnings).toEqual(['开屏广告读取失败，降级本地开屏', '开屏广告读取失败，降级本地开屏']);
});

it('lets what moves play to its end, and shows the brand when it can’t', async () => {
  const { splash, state, stack, pass } = await start({ newest: async () => picture('/new.mp4') });
  expect(state()).toMatchObject({ secondsLeft: null, canSkip: true });
  // Twenty seconds are more than the 15 of allowed silence. The splash stays only because each
  // second brings a new report.
  for (let second = 0; second < 20; second++) {
    await pass(1000);
    splash.hearOfAdvertisement();
  }
  expect(stack.location.path).toBe('/splash');
  splash.advertisementFailed();
  // The brand's picture gets its full three seconds, whatever time the advertisement has used.
  expect(state()).toMatchObject({ advertisement: null, secondsLeft: 3 });
  splash.end();
  // After end the picture can't be skipped any more, and a failure that comes then is ignored.
  // Hence the single warning below.
  splash.advertisementFailed();
  await pass(0);
  expect(stack.location.path).toBe('/');
  expect(warnings).toEqual(['开屏广告播放失败，降级本地开屏']);
});

it('doesn’t wait for ever for an advertisement that says nothing, nor for who is signed in', async () => {
  const silent = await start({ newest: async () => picture('/new.pag') });
  // Nothing is reported here, so the limit set when the advertisement was shown runs out at 15
  // seconds.
  await silent.pass(15_000);
  expect(silent.stack.location.path).toBe('/');

  const unknown = await start({ user: AsyncValue.loading() });
  await unknown.pass(3000);
  // The picture is through after 3000 ms, but home also waits for the sign-in state, which is
  // given up at 5000.
  expect(unknown.state()).toMatchObject({ face: 'picture', canSkip: false });
  expect(unknown.stack.location.path).toBe('/splash');
  await unknown.pass(2000);
  expect(unknown.stack.location.path).toBe('/');
  expect(warnings).toEqual(['启动认证状态恢复失败，进入公开首页']);
});

it('leaves the user where something else has led in the meantime', async () => {
  const { stack, pass } = await start();
  stack.go('/app/update');
  await pass(3000);
  // Going home is tied to the path still being the splash's, so the finished run changes nothing
  // here.
  expect(stack.location.path).toBe('/app/update');
});

it('begins anew when it is opened a second time', async () => {
  const { stack, leave, pass } = await start();
  await pass(1000);
  stack.go('/app/update');
  leave();
  await pass(1000);
  stack.go('/splash');
  stack.container.listen(splashProvider, () => {});
  await pass(0);
  // Counted from the second opening, 2900 ms are just short of the 3000, and the next 100 complete
  // them. Time from the first run doesn't count.
  await pass(2900);
  expect(stack.location.path).toBe('/splash');
  await pass(100);
  expect(stack.location.path).toBe('/');
});

it('leads home at once when it is opened again while its end is still to be seen', async () => {
  const { splash, stack, pass } = await start();
  stack.go('/app/update');
  await pass(3000);
  stack.go('/splash');
  // Nobody has called leave, so this is still the first splash, whose run is over. Opening it
  // leads home without a new countdown.
  splash.opened();
  expect(stack.location.path).toBe('/');
});
