import { Deadline } from '@/core/async/deadline';
import { SingleFlight } from '@/core/async/single-flight';
import { provide } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { openClubSheetSignal } from '../../../room/signals/open-club-sheet';
import { hear } from '../../../room/signals/room-signal';
import { currentVisitProvider } from '../../../room/visit/current-visit';
import { showLiveFanClubAnchorSheet } from '../anchor-sheet/live-fan-club-anchor-sheet';
import { showLiveFanClubAudienceSheet } from '../audience-sheet/live-fan-club-audience-sheet';

/** A second tap may come while the sheet is still on its way out. */
const REST_MS = 400;

/** Whoever in the room asks for the club's sheet gets it, one at a time: an anchor the one of their own club. */
export const clubSheetOpenerProvider = provide(
  'clubSheetOpener',
  (ref) => {
    const { container } = ref;
    const sheets = new SingleFlight();
    let rest = Deadline.at(0);
    const open = async (screen: ScreenContext) => {
      if (!rest.isOver) return;
      const isAnchor = container.read(currentVisitProvider)?.role === 'anchor';
      await (isAnchor ? showLiveFanClubAnchorSheet(screen) : showLiveFanClubAudienceSheet(screen));
      rest = Deadline.in(REST_MS);
    };
    ref.onDispose(
      hear(container, openClubSheetSignal, (screen) => void sheets.run('club', () => open(screen))),
    );
    return null;
  },
  { keep: 'visit' },
);
