/*
 * Offers the payment methods that are open now and picks one of them, led by what was chosen last.
 * A choice goes to the state at once and to storage as an index; the offer watches both the
 * payment service and the choice, and is worked out anew when either changes.
 */
import { Controller, provide, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { type MallPayMethod, mallPayMethods } from '@/shared/payment/mall-pay-method';
import { mallOrderIntent } from '@/shared/payment/unified-payment';
import { unifiedPaymentServiceProvider } from '@/shared/payment/unified-payment-service';

const KEY = 'mall_last_pay_method_index';

class PreferredPayMethod extends Controller<MallPayMethod> {
  protected build(): MallPayMethod {
    const index = this.ref.container.read(storageServiceProvider).getInt(KEY) ?? 0;
    // With nothing stored the first method counts; an index outside the list falls back to
    // 'wechat'.
    return mallPayMethods[index] ?? 'wechat';
  }

  select(method: MallPayMethod): void {
    this.state = method;
    // The position is stored, not the name, so reordering `mallPayMethods` changes what a stored
    // number means.
    void this.ref.container.read(storageServiceProvider).setInt(KEY, mallPayMethods.indexOf(method));
  }
}

/** What the user has paid with last. */
export const preferredPayMethodProvider = provideController(
  'mallPaymentMethodPreferenceProvider',
  () => new PreferredPayMethod(),
  { keep: 'app' },
);

export interface PayMethods {
  /** Those that are open now. */
  readonly all: readonly MallPayMethod[];
  /** Null when none is. */
  readonly chosen: MallPayMethod | null;
}

export const payMethodsProvider = provide<PayMethods>('mallPayMethodsProvider', (ref) => {
  const open = ref.watch(unifiedPaymentServiceProvider).availableMethods(mallOrderIntent('', 0));
  const all = mallPayMethods.filter((method) => open.includes(method));
  const preferred = ref.watch(preferredPayMethodProvider);
  // A preferred method that is closed keeps its place as preference; the first open one merely
  // stands in for it.
  return { all, chosen: all.includes(preferred) ? preferred : (all[0] ?? null) };
});
