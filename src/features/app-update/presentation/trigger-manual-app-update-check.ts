/*
 * Runs an update check that a user asked for and ends it with a toast, an alert, a question or
 * nothing. Overlapping calls share one run, so the answer goes to the screen that started it. The
 * outcomes are tried in order: failure, up to date, nothing to offer or forced, and last an offer
 * that can lead to the update page.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';
import { isForced } from '@/shared/start-up/app-update-state';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { appUpdateControllerProvider, CHECK_FAILED } from './app-update-controller';

const checking = new SingleFlight();

/** Looks for a new version for a user who has asked, and says what has come of it. */
export function triggerManualAppUpdateCheck(screen: ScreenContext): Promise<void> {
  return checking.run('check', () => check(screen));
}

async function check(screen: ScreenContext): Promise<void> {
  const controller = screen.container.handle(appUpdateControllerProvider);
  // A check that throws becomes null and gets the general failure text; a failure reported in the
  // state keeps its own message.
  const state = await controller.checkManually().catch((error) => {
    Log.w('手动检查更新失败', error);
    return null;
  });
  // The check takes time, so its answer is dropped if this screen is no longer on top.
  if (!screen.isOnTop) return;
  if (!state) return MvFeedback.toast(screen, CHECK_FAILED);
  const { isOnlineGateNotReady, errorMessage, status, info } = state;
  if (isOnlineGateNotReady || errorMessage)
    return MvFeedback.toast(
      screen,
      errorMessage ??
        pick('网络连接失败，请检查网络后再试', 'Network connection failed. Please check and try again.'),
    );
  if (status === 'upToDate')
    return MvModal.showAlert(
      screen,
      pick('检查更新', 'Check for Updates'),
      pick('已经是最新版', 'Already the latest version'),
    );
  // A forced one shows its page by itself.
  if (!info || isForced(info)) return;
  const isAccepted = await MvModal.showConfirm(
    screen,
    info.content || pick('发现新版本，可立即更新', 'A new version is available'),
    {
      title: info.title || pick('版本更新', 'Version Update'),
      cancelText: pick('稍后再说', 'Later'),
      confirmText: pick('立即更新', 'Update Now'),
    },
  );
  // The screen may have gone while the question was open, so it is looked at again before the
  // push.
  if (isAccepted && screen.isShown) await screen.push(AppUpdateRoute.to({}));
}
