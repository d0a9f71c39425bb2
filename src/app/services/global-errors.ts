/*
 * Listens for reported errors, takes them in a later task and answers each by its outcome: with a
 * notice, a dialog that asks to sign in, or a check of the network. Notices go through
 * `GlobalNotices`, which spaces them out before they become toasts.
 */
import { clock } from '@/core/async/clock';
import { type GlobalErrorState, globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import type { PageStack } from '@/router/page-stack';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { outcomeOf } from './global-errors/global-error-outcome';
import { GlobalNotices } from './global-errors/global-notices';

/** Takes what has been reported and lets the user know what concerns the user. */
export function start({ container, screen }: PageStack): void {
  const errors = container.handle(globalErrorProvider);
  const notices = new GlobalNotices((message) =>
    MvFeedback.toast(null, message, {
      dedupeKey: `global_error_${message}`,
      type: 'error',
      duration: mvMotion.toastLong,
      renew: true,
    }),
  );

  // True while the dialog is open. Further requests to sign in are dropped in that time, not
  // queued, so many refused requests give one dialog.
  let isAsking = false;
  const askToSignIn = async (message: string) => {
    if (isAsking) return;
    isAsking = true;
    await MvModal.showConfirm(screen, message, {
      title: pick('登录过期', 'Session expired'),
      confirmText: pick('确定', 'OK'),
      preset: 'singleAction',
    }).finally(() => {
      // Reset in `finally`, or a dialog that failed would keep every later one from opening.
      isAsking = false;
    });
  };

  const answer = (report: GlobalErrorState) => {
    // The outcome `nothing` has no case, so such a report ends here without a trace for the user.
    switch (outcomeOf(report)) {
      case 'notice':
        return notices.add(report.message);
      case 'askToSignIn':
        return void askToSignIn(report.message);
      case 'checkNetwork':
        return void container
          .handle(networkReachabilityFeedbackProvider)
          .confirmAndNotify('networkException')
          .catch((error) => Log.e('全局网络错误确认失败', error));
    }
  };

  // In a task of its own, so that whoever called the reporter can take the report back first.
  const takeLater = () => clock.after(0, () => errors.take().forEach(answer));
  // Called at once as well, for reports made before the start. An empty list starts no timer.
  container.listen(globalErrorProvider, (reports) => reports.length > 0 && takeLater(), { immediate: true });
}
