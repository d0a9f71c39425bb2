/*
 * Ties the monthly form and the bar below it to the settings controller of the room. The state
 * gives three situations: a monthly ticket in force, a first one being chosen, or neither, and
 * they decide what can be tapped and which bar is shown. Commands answer with null or with words
 * for the anchor, which end up in a toast.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { amountOf } from '../../domain/live-ticket-option';
import {
  LiveStreamingPaidSettingsMonthlyEnabledActionBar,
  LiveStreamingPaidSettingsSubmitBar,
  MONTHLY_COLOR,
} from './action-bars';
import { LiveStreamingPaidSettingsMonthlyForm } from './live-streaming-paid-settings-monthly-form';
import { hasMonthly, isMonthlyChanged, paidSettingsProvider } from './paid-settings';
import styles from './tab.module.css';

/** What a month of the anchor's broadcasts costs. */
export function MonthlyTab({ roomId }: { readonly roomId: string }) {
  const sheet = useScreen();
  const state = useWatch(paidSettingsProvider(roomId));
  const settings = useHandle(paidSettingsProvider(roomId));
  // Needs a paid room as well: once the price is switched off, even unsent, a ticket for 599 no
  // longer counts as on.
  const isOn = hasMonthly(state);
  const isEditing = isOn || state.isChoosingMonthly;

  // Null brings no toast: either choosing has begun, or there are no offers and nothing has
  // changed.
  const begin = () => {
    const trouble = settings.beginMonthly();
    if (trouble) MvToast.show(sheet, trouble, { type: 'error' });
  };
  // Takes a command that is already running, so setting and cancelling share one way to report.
  const submit = async (sending: Promise<string | null>) => {
    const trouble = await sending;
    // Closing the sheet doesn't stop the command, only the toast about it.
    if (!sheet.isShown) return;
    const message = trouble ?? pick('门票设置成功', 'Ticket settings updated');
    MvToast.show(sheet, message, { type: trouble ? 'error' : 'success' });
  };
  const cancel = async () => {
    const isMeant = await MvDialog.show(sheet, pick('确定要取消月票吗?', 'Cancel monthly ticket?'), {
      variant: 'gradient',
      message: pick(
        '取消月票后，用户无法通过开通月票观看付费直播，历史已开通月票在月票有效期内不受取消月票影响，仍可正常观看直播',
        'After canceling, users cannot watch paid streams via monthly ticket. Existing monthly tickets remain valid until they expire.',
      ),
      cancelText: pick('保留月票', 'Keep monthly'),
      confirmText: pick('取消月票', 'Cancel monthly'),
      confirmBackgroundColor: MONTHLY_COLOR,
    });
    // The command is called only after the answer, so nothing is sent while the dialog is open.
    // The sheet may have closed meanwhile.
    if (isMeant && sheet.isShown) await submit(settings.cancelMonthly());
  };

  return (
    <div className={styles.tab}>
      <MvScrollView className={styles.form} inert={state.isSubmitting}>
        <LiveStreamingPaidSettingsMonthlyForm
          amounts={state.monthlyOffers.map(amountOf)}
          selected={isEditing ? state.monthlyAt : null}
          current={isOn ? state.monthly?.amount : null}
          onVoucher={isEditing ? (at) => settings.chooseMonthly(at) : undefined}
        />
      </MvScrollView>
      {isEditing ? (
        <LiveStreamingPaidSettingsMonthlyEnabledActionBar
          {...(isOn
            ? { onLeft: () => void cancel() }
            : { leftLabel: pick('取消', 'Cancel'), onLeft: () => settings.stopChoosingMonthly() })}
          isChanged={isMonthlyChanged(state)}
          loading={state.isSubmitting}
          onConfirm={() => void submit(settings.submitMonthly())}
        />
      ) : (
        <LiveStreamingPaidSettingsSubmitBar
          label={pick('设置月票', 'Set monthly ticket')}
          color={MONTHLY_COLOR}
          onPressed={begin}
        />
      )}
    </div>
  );
}
