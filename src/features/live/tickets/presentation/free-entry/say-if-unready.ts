/*
 * Shows an error toast when a grant couldn't start for want of a duration, and lets every other
 * outcome pass in silence.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { FreeEntryOutcome } from './free-entry-users';

/** The service's refusals are told by whoever asked it. */
export function sayIfUnready(sheet: ScreenContext, outcome: FreeEntryOutcome): void {
  // Callers get here after waiting, so the screen may be gone.
  if (outcome !== 'unready' || !sheet.isShown) return;
  const words = pick(
    '免费时长配置未就绪，请稍后重试',
    'Free-duration options are not ready. Please try again.',
  );
  MvToast.show(sheet, words, { type: 'error' });
}
