/*
 * Puts a configured document into a dialog that has a confirm button but no cancel button. The
 * text takes the height it needs, up to half of its container, and scrolls beyond that; nobody
 * waits for the result.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { SysDocument } from '@/shared/sys/sys-document';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';

/** What the operators say of withdrawals. */
export function showWithdrawInstructions(screen: ScreenContext): void {
  void MvDialog.show(screen, pick('提现说明', 'Withdrawal instructions'), {
    content: (
      <MvScrollView style={{ height: 'auto', maxHeight: '50cqh' }}>
        <SysDocument size="compact" configKey="ANCHOR_WITHDRAW_INSTRUCTIONS_CONFIG" />
      </MvScrollView>
    ),
    showCancel: false,
    confirmText: pick('我知道了', 'Got it'),
  });
}
