import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { settlementAuthControllerProvider } from '../../data/settlement-accounts';
import type { SettlementApplication } from '../../domain/settlement-form';

/** Sends an account to be looked at and closes its form. `read` says what is missing instead, if something is. */
export function useSubmitAccount(read: () => SettlementApplication | string) {
  const screen = useScreen();
  return useOneAtATime(async () => {
    const application = read();
    if (typeof application === 'string') return MvToast.show(screen, application);
    const { container } = screen;
    try {
      await container.read(certificationRepositoryProvider).submitSettlementAccount(application);
    } finally {
      // It may have arrived though the answer was lost; then the list has it, and another try is refused.
      container.invalidate(settlementAuthControllerProvider);
    }
    if (!screen.isShown) return;
    MvToast.show(screen, pick('提交成功', 'Submitted'), { type: 'success' });
    screen.close();
  });
}
