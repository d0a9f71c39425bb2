/*
 * Shows the toast for an act that finds nothing to open or add.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

export const nothingYet = (screen: ScreenContext) => MvToast.show(screen, pick('暂无内容', 'No content yet'));
