/*
 * Offers the moderation actions for one person in a sheet over that person's card, and carries out
 * the one chosen. A choice is checked first, then the sheet closes, and after a short wait the
 * request is sent, the lists are updated and success is told on the card. The card's screen is
 * passed along through all of this because the sheet is gone by the time there is an outcome to
 * tell.
 */
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useContainer } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { liveRepositoryProvider } from '../../../room/data/live-repository';
import { onlineAudienceProvider } from '../../../room/state/online-audience';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { roomProvider } from '../../../room/state/room';
import { roomKeepersProvider } from '../../../room/state/room-keepers';
import { useRoom } from '../../../room/state/use-room';
import { useInVisit } from '../../../room/visit/use-visit';
import type { RoomPerson } from '../room-person';
import { type ModerationAction, moderationActions } from './moderation-actions';
import styles from './show-live-online-moderation-actions-sheet.module.css';

/** Whoever has tapped the wrong row sees the sheet close, and nothing is sent before that. */
const CLOSING_MS = 300;

/** What the host and their helpers can do about somebody, over that person's card, where its outcome is told. */
export async function showLiveOnlineModerationActionsSheet(
  card: ScreenContext,
  person: RoomPerson,
): Promise<void> {
  await openSheet(card, {
    label: pick('管理', 'Moderate'),
    children: <ModerationActions card={card} person={person} />,
  });
}

/**
 * Two screens are in play: card lies beneath and receives the toasts, while sheet is this one and
 * is only ever closed.
 */
function ModerationActions({ card, person }: { readonly card: ScreenContext; readonly person: RoomPerson }) {
  const sheet = useScreen();
  const container = useContainer();
  const isHost = useRoom(({ visit }) => visit?.role === 'anchor');
  // Decides whether a host is offered to appoint this person or to dismiss them.
  const isSupervisor = useInVisit(roomKeepersProvider, (keepers) => keepers.has(person.userId));
  const choose = (action: ModerationAction) => {
    // Read at the moment of the tap and not while drawing, so a helper who lost the role with the
    // sheet open is turned away here. The sheet stays open then.
    if (!isHost && !container.read(ownStandingProvider).isSupervisor)
      return MvToast.show(card, pick('仅主播可进行该操作', 'Only the host can do this'));
    const about = { roomId: container.read(roomProvider).visit?.roomId ?? '', targetUserId: person.userId };
    // Both ids must be whole numbers without a leading zero: "1024" passes, while "", "0", "007"
    // and "12a" do not. The empty text that stands in for a missing visit is thus caught before
    // any request.
    if (![about.roomId, about.targetUserId].every((id) => /^[1-9]\d*$/.test(id)))
      return MvToast.show(
        card,
        pick('直播间信息异常，请稍后重试', 'Room unavailable. Please try again later.'),
      );
    // Closing comes before the request, and moderate then waits for the sheet to be gone.
    sheet.close();
    void moderate(card, action, about);
  };
  return (
    <div className={styles.sheet}>
      <div className={styles.rows}>
        {moderationActions(isHost, isSupervisor).map((action) => (
          <MvTapSurface key={action.label} className={styles.row} onTap={() => choose(action)}>
            {action.label}
          </MvTapSurface>
        ))}
      </div>
      <MvTapSurface className={`${styles.rows} ${styles.row} ${styles.cancel}`} onTap={() => sheet.close()}>
        {pick('取消', 'Cancel')}
      </MvTapSurface>
    </div>
  );
}

/** A refusal's own words reach the user through the repository. */
async function moderate(
  card: ScreenContext,
  { run, after, done, failure }: ModerationAction,
  about: { readonly roomId: string; readonly targetUserId: string },
): Promise<void> {
  // This is no component and cannot use hooks, so the container comes from the card, which
  // outlives the sheet.
  const { container } = card;
  const live = container.handle(liveRepositoryProvider);
  const lists = {
    audience: container.handle(onlineAudienceProvider),
    keepers: container.handle(roomKeepersProvider),
  };
  await sleep(CLOSING_MS);
  try {
    // The lists are touched only once the request has succeeded; if it throws, after is skipped.
    await run(live, about);
    after(lists, about.targetUserId);
    // The lists are updated even when the card has been closed meanwhile; only the toast needs it
    // on screen.
    if (card.isShown) MvToast.show(card, done, { type: 'success' });
  } catch (error) {
    // The error ends here, which matters because the caller does not wait for this promise.
    Log.e(failure, error);
  }
}
