/*
 * Shows the broadcaster how the broadcast went once it has ended. The figures come from the stop
 * state and the room's stage tells whether they are still awaited, so the page can be drawn first
 * and filled in later. On arrival it closes whatever lies above it, while it stands it listens for
 * a notice of a forced end, and on leaving it refreshes the user's data.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { formatTimeOfDay } from '@/core/time/date-formats';
import { useScreen } from '@/router/use-screen';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { anchorForceEndedSignal } from '../../room/signals/anchor-force-ended';
import { useSignal } from '../../room/signals/room-signal';
import { useRoom } from '../../room/state/use-room';
import { useInVisit } from '../../room/visit/use-visit';
import { type LiveStopSummary, liveStopProvider } from '../../session/anchor/stop-live';
import { showLiveAnchorForceEndedDialog } from '../notices/force-ended-dialog';
import { LiveCloseAppBar } from '../scene-parts/live-close-app-bar';
import { LiveCloseBackground } from '../scene-parts/live-close-background';
import styles from './close-scene.module.css';
import { durationInMinutes } from './duration-in-minutes';

/** What the broadcast has come to. */
export function CloseScene() {
  const screen = useScreen();
  const container = useContainer();
  // Empty until the figures are in; the page has to work without them.
  const summary = useInVisit(liveStopProvider, (state) => state.summary);
  // Without figures by then there will be none.
  const isCounted = useRoom(({ stage }) => stage === 'anchorSummary');

  // A sheet about the running broadcast has lost its matter.
  useEffect(() => screen.closeAbove(), [screen]);
  // The notice that came with the signal is handed on to the dialog, which opens over this page.
  useSignal(anchorForceEndedSignal, (notice) => void showLiveAnchorForceEndedDialog(screen, notice));
  // Income and level have grown meanwhile.
  useEffect(
    () => () => void container.handle(currentUserActionsProvider).refreshUser({ force: true }),
    [container],
  );

  // There are three cases. With a summary, the schedule and the figures are shown. Without one,
  // both places say that counting goes on, until the stage is 'anchorSummary'. From then on they
  // stay empty, and just the cheering line and the note about settlement remain.
  return (
    <>
      <LiveCloseBackground />
      <div className={styles.page}>
        <LiveCloseAppBar isTrailing />
        <h1 className={styles.title}>{pick('直播已结束', 'Live ended')}</h1>
        <p className={styles.schedule}>
          {summary ? scheduleOf(summary) : !isCounted && pick('统计中', 'Calculating...')}
        </p>
        <section className={styles.card}>
          <p className={styles.cheer}>
            {pick('你的粉丝都在支持你，加油哦～', 'Your fans are cheering you on—keep it up!')}
          </p>
          {summary ? (
            <dl className={styles.figures}>
              <Figure label={pick('观看人数', 'Viewers')} value={summary.viewerCount} />
              <Figure label={pick('新增粉丝', 'New followers')} value={summary.newFollowers} />
              <Figure label={pick('总礼物数据(钻)', 'Total gifts (diamonds)')} value={summary.giftIncome} />
              <Figure label={pick('送礼人数', 'Gifters')} value={summary.gifterCount} />
            </dl>
          ) : (
            !isCounted && (
              <p className={styles.counting}>{pick('正在统计数据...', 'Counting statistics...')}</p>
            )
          )}
        </section>
        <p className={styles.note}>
          {pick(
            '由于礼物收入存在一定延迟结算情况，当前数据可能与最终结算数据存在少量误差，最终收益请以次日对账后的正式数据为准。',
            'Gift income may be settled with a delay, so the current data may differ slightly from the final settlement. Please refer to the official reconciled data on the next day for final earnings.',
          )}
        </p>
      </div>
    </>
  );
}

/**
 * The value comes before its label in the markup, so the number is also read first.
 */
function Figure({ label, value }: { readonly label: string; readonly value: number }) {
  return (
    <div className={styles.figure}>
      <dd>{value}</dd>
      <dt>{label}</dt>
    </div>
  );
}

/** Null when it was too short to speak of. */
function scheduleOf({ startedAt, endedAt, durationMinutes }: LiveStopSummary): string | null {
  // A counted duration above 0 wins; otherwise the minutes are worked out from the two times. From
  // 20:00 to 21:30 with nothing counted gives 90, and half a minute is raised to 1.
  const minutes = durationInMinutes(durationMinutes, startedAt, endedAt);
  // Both times are needed for the text, so a counted duration alone isn't enough. Less than one
  // second between them, with nothing counted, gives 0 minutes and no line at all.
  if (!startedAt || !endedAt || minutes < 1) return null;
  const [from, to] = [formatTimeOfDay(startedAt), formatTimeOfDay(endedAt)];
  return pick(`${from}～${to} 共${minutes}分钟`, `${from}–${to}, ${minutes} min total`);
}
