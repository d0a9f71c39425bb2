/*
 * Joins the gift catalogue, the viewer's kept choice and the sending of gifts in one sheet.
 * Catalogue and choice together yield the current category, the selected gift and the page index.
 * Swipes and taps write back to the choice, from which the next render derives all three again.
 * Giving doesn't pass through here: the selected cell calls the send controller, which outlives
 * the sheet. Opening refreshes the balance, and closing ends the combo.
 */
import { useEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { openClubSheetSignal } from '../../../room/signals/open-club-sheet';
import { useRoom } from '../../../room/state/use-room';
import { useInVisit } from '../../../room/visit/use-visit';
import type { Gift } from '../../domain/gift';
import { emptyCatalog, type GiftCategory } from '../../domain/gift-catalog';
import { filterByCategory, isGiftSelectable, resolveSelectedCategory } from '../../domain/gift-selection';
import { SheetGiftBubbles } from '../bubbles/gift-bubble-tracks';
import { liveGiftCatalogProvider } from '../catalog/live-gift-catalog';
import { openComboPainter } from '../combo-button/hit-effects';
import { comboSky } from '../combo-button/live-gift-combo-hit-button';
import { giftFilmPreloadProvider } from '../films/film-preload';
import { scoreLevelProvider } from '../score-level/score-level';
import { liveGiftSendControllerProvider } from '../send/live-gift-send-controller';
import { giftChoiceProvider } from './gift-choice';
import { LiveGiftSelectGiftGrid } from './live-gift-select-gift-grid';
import styles from './live-gift-select-sheet.module.css';
import { LiveGiftSelectSheetTabs } from './live-gift-select-sheet-tabs';
import { LiveGiftSelectUserLevelBar } from './live-gift-select-user-level-bar';
import { useGiftTroubles } from './use-gift-troubles';
import { useHideRoomFoot } from './use-hide-room-foot';
import { useIsClubMember } from './use-is-club-member';
import { useSelectedGift } from './use-selected-gift';

/** Everything that can be given in the room, and above it the bubbles that the sheet would hide. */
export function LiveGiftSelectSheet() {
  const screen = useScreen();
  const container = useContainer();
  // Lets a press set data-held on the element directly, without rendering the whole sheet again.
  const panel = useRef<HTMLDivElement>(null);
  const choosing = useHandle(giftChoiceProvider);
  const sending = useHandle(liveGiftSendControllerProvider);
  const preload = useHandle(giftFilmPreloadProvider);
  const catalogue = useInVisit(liveGiftCatalogProvider, (now) => now);
  const choice = useWatch(giftChoiceProvider);
  const isMember = useIsClubMember();
  useGiftTroubles();
  useHideRoomFoot();
  // There is nobody left to give anything to.
  const isOver = useRoom(({ stage }) => stage === 'audienceClosed');
  useEffect(() => {
    if (isOver) screen.close();
  }, [isOver, screen]);

  // There may be no data yet, or none after a failure. The empty catalogue lets the lines below
  // run without a case for that.
  const { categories, gifts } = catalogue.data ?? emptyCatalog;
  const category = resolveSelectedCategory(categories, choice.categoryId);
  const selected = useSelectedGift(category ? filterByCategory(gifts, category) : [], isMember);
  // indexOf compares by identity, so the category has to be the very object from this list. An
  // equal copy would give -1.
  const at = category ? categories.indexOf(category) : 0;
  const pages = usePagerController(at);

  // Opening and closing. Keep the choice and the catalogue out of the dependencies: a change there
  // would run the cleanup and end the combo while the sheet is still open.
  useEffect(() => {
    // Sets isOpen again, which choosing a tab or gift clears.
    choosing.begin();
    openComboPainter();
    void refreshDiamondBalance(container);
    const level = container.handle(scoreLevelProvider);
    return () => {
      // Sends the taps that are still in the buffer. Their requests go on in the controller after
      // the sheet is gone.
      sending.endCombo();
      preload.selectGift(null);
      void level.reconcileWithServer();
    };
  }, [container, choosing, sending, preload]);
  // Runs for null too, so a lost selection is passed on like a new one.
  useEffect(() => preload.selectGift(selected), [preload, selected]);

  // Keeps pager and choice in step both ways. Say the index and at are both 1 and the viewer
  // swipes to 2: the listener stores the third category, the next render makes at 2, and this
  // effect finds them equal and doesn't jump.
  useEffect(() => {
    if (pages.index !== at) pages.jumpTo(at);
    return pages.listen(() => {
      const next = categories[pages.index];
      // Choosing another category also clears the chosen gift, so a notice about the page that is
      // already current must not get through. The first test covers an index that has no category.
      if (next && pages.index !== at) choosing.chooseCategory(next.id);
    });
  }, [pages, categories, at, choosing]);

  const tapGift = (gift: Gift) => {
    // A locked gift leads to the club sheet and leaves the choice as it was.
    if (!isGiftSelectable(gift, isMember)) return container.handle(openClubSheetSignal).post(screen);
    choosing.chooseGift(gift.id);
  };
  // Pages other than the current one get no selection, so a gift listed under two tabs is selected
  // on one page and not on both.
  const page = (shown: GiftCategory) => (
    <LiveGiftSelectGiftGrid
      gifts={filterByCategory(gifts, shown)}
      isMember={isMember}
      selectedId={shown === category ? (selected?.id ?? null) : null}
      onTap={tapGift}
      onPressingChanged={(isPressing) => panel.current?.toggleAttribute('data-held', isPressing)}
    />
  );

  // The status matters only when there are no categories. Otherwise the pager stays, even while
  // the catalogue loads again or after that fails.
  return (
    <div ref={panel} {...comboSky} className={styles.panel}>
      <SheetGiftBubbles />
      <LiveGiftSelectSheetTabs categories={categories} pages={pages} />
      <LiveGiftSelectUserLevelBar />
      <div className={styles.body}>
        {categories.length > 0 ? (
          <Pager
            controller={pages}
            count={categories.length}
            keepPages
            page={(index) => categories[index] && page(categories[index])}
          />
        ) : (
          <div className={styles.centre}>
            {catalogue.status === 'loading' && <MvLoadingIndicator />}
            {catalogue.status === 'data' && pick('暂无动态', 'No posts yet')}
            {catalogue.status === 'error' && (
              <MvTapSurface
                className={styles.retry}
                onTap={() => void container.handle(liveGiftCatalogProvider).forceRefresh()}
              >
                {pick('重试', 'Retry')}
              </MvTapSurface>
            )}
          </div>
        )}
      </div>
    </div>
  );
}
