import { withTimeOut } from '@/core/async/time-out';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { mallOrderIntent, type UnifiedPaymentStatus } from '@/shared/payment/unified-payment';
import { UnifiedPaymentRunner } from '@/shared/payment/unified-payment-runner';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { checkoutRepositoryProvider } from '../../data/checkout-repository';
import type { PayWith } from '../../domain/checkout-state';

/** Who has paid doesn't wait longer than this to hear so. */
const PATIENCE_MS = 5000;

/** Pays over a screen, which says how it went; `hear` learns what exactly. */
export const payWith =
  (screen: ScreenContext, hear: (status: UnifiedPaymentStatus) => void = () => {}): PayWith =>
  async ({ numbers, amount }, method) => {
    const intent = mallOrderIntent(numbers, amount);
    const { status } = await UnifiedPaymentRunner.runWithUnifiedMethod(screen, intent, method);
    hear(status);
    if (status !== 'success' && status !== 'alreadyPaid') return 'unpaid';
    // A payment app also takes money for what has been cancelled since it was opened. That money goes back.
    const { isAnyCancelled } = screen.container.read(checkoutRepositoryProvider);
    const isCancelled = () => withTimeOut(isAnyCancelled(numbers), PATIENCE_MS).catch(() => false);
    if (method !== 'balance' && (await isCancelled())) return 'expired';
    // The sheet for the password says the same, unless it was closed before: the two count as one.
    if (screen.isShown)
      MvToast.show(
        screen,
        method === 'wechat'
          ? pick('微信支付成功', 'WeChat Pay succeeded')
          : pick('支付成功', 'Payment successful'),
        { type: 'success' },
      );
    return 'paid';
  };
