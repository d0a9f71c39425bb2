/*
 * Shows the ticket settings of one room and hands the user's changes to the controller behind
 * paidSettingsProvider. State flows from the watched provider into the form, and changes go back
 * through the handle. Asking for preview choices and submitting both take time, so each checks
 * afterwards whether the sheet and the tab are still there before touching the screen.
 */
import { useRef } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { LiveStreamingPaidSettingsSubmitBar } from './action-bars';
import { LiveStreamingPaidSettingsForm } from './live-streaming-paid-settings-form';
import { paidSettingsProvider } from './paid-settings';
import { showLiveStreamingPaidSettingsPreviewDurationSheet } from './preview-duration-sheet';
import styles from './tab.module.css';

export interface TicketTabProps {
  readonly roomId: string;
  readonly onFreeUsers: () => void;
  readonly onSubmitted: () => void;
}

/** What this broadcast costs. */
export function TicketTab({ roomId, onFreeUsers, onSubmitted }: TicketTabProps) {
  const sheet = useScreen();
  const state = useWatch(paidSettingsProvider(roomId));
  // Watching redraws the tab, while the handle gives the methods and, through settings.state, the
  // value as it is after a wait.
  const settings = useHandle(paidSettingsProvider(roomId));
  /** None once the anchor has gone on to one of the lists in the tabs' place. */
  const tab = useRef<HTMLDivElement>(null);
  // Null stays silent, so the answers of turnPaid and chooseTier can be passed in directly.
  const tell = (trouble: string | null) => trouble && MvToast.show(sheet, trouble, { type: 'error' });

  const [, choosePreview] = useOneAtATime(async () => {
    const choices = await settings.loadLiveTicketStartOptions();
    // While the choices were loading, another page may have come on top or the tab may have gone;
    // the duration sheet would then open over the wrong thing.
    if (!sheet.isOnTop || !tab.current) return;
    const seconds = await showLiveStreamingPaidSettingsPreviewDurationSheet(
      sheet,
      choices,
      settings.state.previewSeconds,
    );
    // Undefined means that nothing was picked, and the earlier seconds stay.
    if (seconds !== undefined && sheet.isShown) settings.choosePreview(seconds);
  });
  const submit = async () => {
    const trouble = await settings.submitTicket();
    if (!sheet.isShown) return;
    if (trouble) return tell(trouble);
    MvToast.show(sheet, pick('门票设置成功', 'Ticket settings updated'), { type: 'success' });
    // The toast is shown even if a list has taken the tab's place, but onSubmitted is not called
    // then, as it would end what the anchor has gone on to.
    if (tab.current) onSubmitted();
  };
  return (
    <div ref={tab} className={styles.tab}>
      <MvScrollView className={styles.form} inert={state.isSubmitting}>
        <LiveStreamingPaidSettingsForm
          isPaid={state.isPaid}
          tiers={state.tiers}
          tierId={state.isPaid ? state.tierId : null}
          previewSeconds={state.previewSeconds}
          onPaidChanged={(isPaid) => tell(settings.turnPaid(isPaid))}
          onTier={(id) => tell(settings.chooseTier(id))}
          onPreview={() => void choosePreview()}
          onFreeUsers={onFreeUsers}
        />
      </MvScrollView>
      <LiveStreamingPaidSettingsSubmitBar
        label={pick('提交', 'Submit')}
        loading={state.isSubmitting}
        onPressed={() => void submit()}
      />
    </div>
  );
}
