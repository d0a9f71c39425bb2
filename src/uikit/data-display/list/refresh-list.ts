import { pick } from '@/core/l10n/pick';
import type { PagedList } from '@/core/state/paged-list';
import type { ScreenContext } from '@/router/screen-context';
import { MvFeedback } from '../../feedback/mv-feedback';

/** For a list that is pulled. Its repository tells of refusals; of a lost line nobody would hear a second time. */
export async function refreshList(screen: ScreenContext, list: PagedList<unknown>): Promise<void> {
  const hasAnswered = await list.load(true);
  if (!hasAnswered && list.isCutOff && list.state.items.length > 0 && screen.isShown)
    showRefreshErrorToast(screen);
}

/** The user wanted something newer than what is shown, and there is none to be had. */
export function showRefreshErrorToast(screen: ScreenContext): void {
  MvFeedback.toast(screen, pick('刷新失败，已显示缓存内容', 'Refresh failed. Showing cached content'), {
    dedupeKey: 'refresh-failed-using-cache',
    type: 'warning',
    replace: true,
  });
}
