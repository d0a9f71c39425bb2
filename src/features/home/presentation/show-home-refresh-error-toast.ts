import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';

/** The user wanted something newer than what is shown, and there is none to be had. */
export function showHomeRefreshErrorToast(screen: ScreenContext): void {
  MvFeedback.toast(screen, pick('刷新失败，已显示缓存内容', 'Refresh failed. Showing cached content'), {
    dedupeKey: 'home-refresh-failed-using-cache',
    type: 'warning',
    replace: true,
  });
}
