/*
 * Opens a sheet for one room and decides what fills it: two tabs in a pager, or in their place the
 * free users or the paid list. The pager's controller and the choice of subview live in the sheet
 * component, above the gate that holds everything back until the room's settings are read. That
 * gate and the monthly tab use the same per-room controller, found by roomId. The pager's position
 * also goes into a CSS variable on the root element, past React's rendering.
 */
import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { Pager } from '@/uikit/pager/pager';
import type { PagerController } from '@/uikit/pager/pager-controller';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { LiveStreamingPaidSettingsFreeUsersPage } from '../free-entry/live-streaming-paid-settings-free-users-page';
import { LiveStreamingPaidSettingsPaidListPage } from '../paid-list/live-streaming-paid-settings-paid-list-page';
import styles from './live-streaming-paid-settings-sheet.module.css';
import { MonthlyTab } from './monthly-tab';
import { paidSettingsProvider } from './paid-settings';
import { LiveStreamingPaidSettingsHeader } from './paid-settings-header';
import { LiveStreamingBlurSheetBackground, LiveStreamingPaidSettingsBackground } from './sheet-backgrounds';
import { TicketTab } from './ticket-tab';

/** What lies over the tabs, in the same sheet. */
type LivePaidSettingsTicketSubview = 'none' | 'freeUsers' | 'paidList';

/**
 * A function, so that pick is asked at each opening and not once when the module loads.
 */
const title = () => pick('付费设置', 'Paid settings');

/** Lets the anchor say what the running broadcast costs. Ends when the sheet has closed. */
export async function showLivePaidSettingsSheet(screen: ScreenContext, roomId: string): Promise<void> {
  // A blank id opens nothing and the promise ends at once. Otherwise the id is trimmed, so " 7 "
  // and "7" lead to the same settings.
  if (!roomId.trim()) return;
  await openSheet(screen, {
    label: title(),
    avoidKeyboard: true,
    children: <LiveStreamingPaidSettingsSheet roomId={roomId.trim()} />,
  });
}

function LiveStreamingPaidSettingsSheet({ roomId }: { readonly roomId: string }) {
  const sheet = useScreen();
  // Made here and not beside the Pager, which is unmounted while a subview is open.
  const pages = usePagerController();
  const panel = useProgressOf(pages);
  const [subview, setSubview] = useState<LivePaidSettingsTicketSubview>('none');
  // Read at each render. Opening the paid list is a render too, so the list gets the tab that is
  // current then.
  const isMonthly = pages.index === 1;
  const back = () => setSubview('none');
  /** Whoever has gone on to the monthly ticket meanwhile isn't taken away from it. */
  const endTicket = () => {
    // Asks the controller at the moment of the call. isMonthly would be the answer of an older
    // render.
    if (pages.index === 0) sheet.close();
  };
  return (
    <div ref={panel} className={styles.sheet}>
      {subview === 'none' ? (
        <LiveStreamingPaidSettingsBackground />
      ) : (
        <LiveStreamingBlurSheetBackground
          variant={subview === 'paidList' && isMonthly ? 'monthlyRecord' : 'ticketShared'}
        />
      )}
      <Loaded roomId={roomId}>
        {subview === 'freeUsers' && <LiveStreamingPaidSettingsFreeUsersPage onBack={back} />}
        {subview === 'paidList' && (
          <LiveStreamingPaidSettingsPaidListPage roomId={roomId} isMonthly={isMonthly} onBack={back} />
        )}
        {subview === 'none' && (
          <>
            <LiveStreamingPaidSettingsHeader pages={pages} onPaidList={() => setSubview('paidList')} />
            <div className={styles.tabs}>
              <Pager
                controller={pages}
                count={2}
                keepPages
                page={(index) =>
                  index === 0 ? (
                    <TicketTab
                      roomId={roomId}
                      onFreeUsers={() => setSubview('freeUsers')}
                      onSubmitted={endTicket}
                    />
                  ) : (
                    <MonthlyTab roomId={roomId} />
                  )
                }
              />
            </div>
          </>
        )}
      </Loaded>
    </div>
  );
}

/** Nothing can be set before all is known: a sheet that shows a free room by mistake would make it one. */
function Loaded({ roomId, children }: { readonly roomId: string; readonly children: ReactNode }) {
  // The handle is for commands, here the retry; what is shown comes from the watch below.
  const settings = useHandle(paidSettingsProvider(roomId));
  const reading = useWatch(paidSettingsProvider(roomId), (state) => state.reading);
  // The children aren't mounted before this, so the tabs start with settings that have been read.
  // A new load() sets reading back to "loading" and puts the indicator in their place again.
  if (reading === 'done') return children;
  return (
    <div className={styles.waiting}>
      {reading === 'loading' ? (
        <MvLoadingIndicator />
      ) : (
        <MvStateView
          state="error"
          message={pick('门票设置加载失败，请重试', 'Could not load the ticket settings. Please try again.')}
          onAction={() => void settings.load()}
        />
      )}
    </div>
  );
}

/** From 0 on the first tab to 1 on the second: `--tab`, which all colours of the sheet follow. */
function useProgressOf({ position }: PagerController) {
  const panel = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints, so the first frame has its --tab already.
  // Writing to the element spares a render for each step of a swipe. The clamp turns 1.2 into 1
  // and -0.1 into 0, while 0.4 stays.
  useLayoutEffect(() => {
    const follow = () =>
      panel.current?.style.setProperty('--tab', String(Math.min(1, Math.max(0, position.value))));
    follow();
    // What listen returns is the cleanup: React calls it on unmount, or before following another
    // position.
    return position.listen(follow);
  }, [position]);
  return panel;
}
