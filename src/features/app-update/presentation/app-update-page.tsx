/*
 * Shows the state of the update controller and starts the update by itself as soon as a version is
 * on offer. The controller does the work; the page only calls startUpdate and draws whatever
 * status, progress and message come back. A forced version takes away the back button, the way
 * back and the button for later. If the page has nothing beneath it and no version is left, it
 * moves on to the splash route.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { SplashRoute } from '@/shared/routes/home-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { type AppUpdateState, isForced } from '@/shared/start-up/app-update-state';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvCard } from '@/uikit/layout/card/mv-card';
import { appUpdateControllerProvider } from './app-update-controller';
import styles from './app-update-page.module.css';

/** Brings the new version to the device. While it is forced there is no way around this page. */
export function AppUpdatePage() {
  const screen = useScreen();
  const controller = useHandle(appUpdateControllerProvider);
  const state = useWatch(appUpdateControllerProvider, ({ data }) => data);
  const [isPressed, setPressed] = useState(false);
  const info = state?.info ?? null;
  // Taken from the version, not from the status, so the page stays closed while a forced update is
  // being checked, downloaded or has failed.
  const isBound = isForced(info);
  useBackGuard(() => !isBound);

  const isOffered = state?.status === 'optionalUpdate' || state?.status === 'forceUpdate';
  // Limits the automatic start to once while the page is mounted. The check inside startUpdate
  // leaves the offered status and returns to it, which would otherwise set off the effect again;
  // later tries are up to the button.
  const [wasOffered, setOffered] = useState(false);
  useEffect(() => {
    if (!isOffered || wasOffered) return;
    setOffered(true);
    void controller.startUpdate();
  }, [isOffered, wasOffered, controller]);

  // The page stood for all others, and there is nothing to update any more.
  const isNeedless = state !== undefined && !info && !screen.canPop;
  // An undefined state is still loading, so it doesn't count as needless. With a page beneath,
  // this one stays and says that the version is the latest.
  useEffect(() => {
    if (isNeedless) screen.navigator.go(SplashRoute.at());
  }, [isNeedless, screen]);

  // Has to stay below the hooks, which React needs in the same order at each render. Until the
  // state is there, nobody knows whether the version is forced, so no back button is shown.
  if (!state) return <MvAppScaffold title={pick('版本更新', 'Version Update')} showBackButton={false} />;
  const press = async () => {
    setPressed(true);
    await controller.startUpdate();
    setPressed(false);
  };
  // The press covers steps without a status of their own, such as comparing the digest; the two
  // statuses cover an update that began without a press.
  const isBusy = isPressed || state.status === 'checking' || state.status === 'downloading';
  return (
    <MvAppScaffold title={pick('版本更新', 'Version Update')} showBackButton={!isBound}>
      <div className={styles.cards}>
        <MvCard>
          <h1 className={styles.title}>{info?.title || pick('版本更新', 'Version Update')}</h1>
          <p className={styles.content}>
            {info?.content || pick('已经是最新版', 'Already the latest version')}
          </p>
          <dl className={styles.versions}>
            <Version name={pick('当前版本', 'Current Version')}>
              {state.currentVersion} ({state.currentBuildNumber})
            </Version>
            <Version name={pick('最新版本', 'Latest Version')}>
              {info ? `${info.latestVersionName} (${info.latestVersionCode})` : '--'}
            </Version>
          </dl>
        </MvCard>
        <MvCard>
          <div role="status" className={state.status === 'downloadFailed' ? styles.failure : undefined}>
            {statusText(state)}
          </div>
          {state.status === 'downloading' && <Progress progress={state.progress} />}
        </MvCard>
        <div className={styles.actions}>
          <MvButton
            width={Number.POSITIVE_INFINITY}
            size="large"
            label={actionText(state)}
            disabled={isBusy}
            loading={isPressed && state.status !== 'downloading'}
            onPressed={press}
          />
          {!isBound && (
            <MvButton
              width={Number.POSITIVE_INFINITY}
              size="large"
              variant="text"
              label={pick('稍后再说', 'Later')}
              disabled={isBusy}
              onPressed={() => popRouteSafely(screen, SplashRoute.at())}
            />
          )}
        </div>
      </div>
    </MvAppScaffold>
  );
}

function Version({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div className={styles.version}>
      <dt>{name}</dt>
      <dd>{children}</dd>
    </div>
  );
}

/**
 * At 0 the bar gets the style for unknown progress and no scale. Above that it is stretched in
 * width only: 0.4 fills 40 percent of the track.
 */
function Progress({ progress }: { progress: number }) {
  return (
    <div className={styles.progress}>
      <div className={styles.track}>
        <div
          className={progress > 0 ? styles.done : `${styles.done} ${styles.unknown}`}
          style={progress > 0 ? { scale: `${progress} 1` } : undefined}
        />
      </div>
      {percentOf(progress)}
    </div>
  );
}

/**
 * Rounded, so 0.996 already reads 100% although the download hasn't reached 1.
 */
const percentOf = (progress: number) => `${Math.round(progress * 100)}%`;

const downloading = ({ progress }: AppUpdateState) => pick('下载中 ', 'Downloading ') + percentOf(progress);
const ready = () => pick('安装包已准备完成', 'The update package is ready');

/**
 * There is no default, so under strict null checks a new status without a case is a type error.
 */
function statusText(state: AppUpdateState): string {
  switch (state.status) {
    case 'idle':
      return pick('等待检查更新', 'Waiting to check for updates');
    case 'checking':
      return pick('正在检查更新', 'Checking for updates');
    case 'upToDate':
      return pick('已经是最新版', 'Already the latest version');
    case 'optionalUpdate':
      return state.errorMessage ?? pick('发现新版本，可立即更新', 'A new version is available');
    case 'forceUpdate':
      return (
        state.errorMessage ?? pick('当前版本过低，请立即更新', 'Your version is too old. Please update now')
      );
    case 'downloading':
      // At 1 the status is still 'downloading' while the offer and the digest are looked at once
      // more.
      return state.progress === 1 ? ready() : downloading(state);
    case 'downloadFailed':
      return state.errorMessage ?? pick('下载失败，请稍后重试', 'Download failed. Please try again later');
    case 'downloadCompleted':
      return ready();
  }
}

/**
 * 'Update Now' also stands for 'idle' and 'upToDate'; pressing it then begins with a check.
 */
function actionText(state: AppUpdateState): string {
  if (state.status === 'downloading') return downloading(state);
  if (state.status === 'downloadFailed') return pick('重新下载', 'Retry Download');
  return state.status === 'downloadCompleted'
    ? pick('安装更新', 'Install Update')
    : pick('立即更新', 'Update Now');
}
