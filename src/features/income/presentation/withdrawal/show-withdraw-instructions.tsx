import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { HtmlContent } from '@/shared/html/html-content';
import { sysConfigProvider } from '@/shared/sys/sys-repository-impl';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';

/** What the operators say of withdrawals. */
export function showWithdrawInstructions(screen: ScreenContext): void {
  void MvDialog.show(screen, pick('提现说明', 'Withdrawal instructions'), {
    content: <Instructions />,
    showCancel: false,
    confirmText: pick('我知道了', 'Got it'),
  });
}

function Instructions() {
  const container = useContainer();
  const config = sysConfigProvider('ANCHOR_WITHDRAW_INSTRUCTIONS_CONFIG');
  const { status, data } = useWatch(config);
  if (data)
    return (
      <MvScrollView style={{ height: 'auto', maxHeight: '50cqh' }}>
        <HtmlContent html={data} />
      </MvScrollView>
    );
  if (status === 'loading')
    return (
      <div style={{ display: 'grid', placeItems: 'center', height: 120 }}>
        <MvLoadingIndicator />
      </div>
    );
  return status === 'error' ? (
    <MvStateView state="error" size="compact" onAction={() => container.invalidate(config)} />
  ) : (
    <EmptyView size="compact" message={pick('暂无内容', 'No content yet')} />
  );
}
