/*
 * Shows the episodes of a drama as a pager over one shared picture surface, with a bar on top for
 * going back, speed and more. The page makes a single player from its route parameters and hands
 * it to the surface, the pages, the bar and the sheets, so that they all read and steer the same
 * state. The player's `at`, `first` and `count` drive the pager, and the controller's `ends`
 * events come back as toasts.
 */
import { useCallback, useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useCovered, useScreen } from '@/router/use-screen';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { useSurface } from '@/shared/media/surfaces/use-surface';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { FlickPager } from '@/uikit/pager/flick-pager';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { DramaPictures } from './drama-pictures';
import { type DramaPlayer, dramaPlayerControllerProvider } from './drama-player-controller';
import { DramaPlayerEpisodeView } from './drama-player-episode-view';
import styles from './drama-player-page.module.css';
import { episodeLabel } from './drama-player-words';
import { openMoreActions } from './sheets/open-more-actions';
import { rateLabel, showDramaPlayerSpeedSheet } from './sheets/show-drama-player-control-sheet';

interface DramaPlayerParams {
  readonly dramaId: string;
  readonly episodeId: string;
  /**
   * Only `'1'` makes the player resume from history; any other value, or none, doesn't.
   */
  readonly resume?: string | undefined;
}

/** The episodes of a drama, one under the other: a flick, and the next one plays. */
export function DramaPlayerPage({ params: { dramaId, episodeId, resume } }: PageProps<DramaPlayerParams>) {
  const screen = useScreen();
  // State keeps the player from the first render, so later renders don't make another. New params
  // alone don't replace it while the page stays mounted.
  const [player] = useState(() =>
    dramaPlayerControllerProvider({ dramaId, episodeId, resumesFromHistory: resume === '1' }),
  );
  const controller = useHandle(player);
  const at = useWatch(player, (state) => state.at);
  const first = useWatch(player, (state) => state.first);
  const count = useWatch(player, ({ episodes }) => episodes.length);
  const pictures = useSurface(() => <DramaPictures player={player} />);

  const isCovered = useCovered();
  // Runs after mounting too, so the controller learns the first value and not just the changes.
  useEffect(() => controller.cover(isCovered), [controller, isCovered]);

  // The arrow hands React what `listen` returns, as the cleanup of the effect. With braces and no
  // `return`, the listener would outlive a change of controller or screen.
  useEffect(
    () =>
      controller.ends.listen((way) =>
        MvToast.show(
          screen,
          way < 0
            ? pick('已经是第一集了', 'Already at the first episode')
            : pick('没有更多啦～', 'No more episodes'),
        ),
      ),
    [controller, screen],
  );

  // Keeps its identity between renders while screen, player and drama stay the same.
  const showMore = useCallback(
    () => void openMoreActions(screen, player, dramaId),
    [screen, player, dramaId],
  );
  return (
    <div className={styles.page} data-mv-theme="dark">
      <MediaSlot surface={pictures} className={styles.pictures} />
      <FlickPager
        pages={controller.pages}
        at={at}
        first={first}
        count={count}
        page={(index) => (
          <DramaPlayerEpisodeView player={player} dramaId={dramaId} index={index} onMore={showMore} />
        )}
      />
      <TopBar player={player} onMore={showMore} />
    </div>
  );
}

function TopBar({ player, onMore }: { readonly player: DramaPlayer; readonly onMore: () => void }) {
  const screen = useScreen();
  const isSeeking = useWatch(player, (state) => state.isSeeking);
  // Falls to 0 when no episode stands at `at`, as in an empty list, and `episodeLabel` turns 0
  // into an empty heading.
  const number = useWatch(player, ({ episodes, at }) => episodes[at]?.episodeNumber ?? 0);
  const rate = useWatch(player, ({ playbackRate }) => playbackRate);
  // Stays below the hooks: React needs the same hooks in each render, whether the bar is seen or
  // not.
  if (isSeeking) return null;
  return (
    <div className={styles.bar}>
      <MvBackButton color="#fff" onPressed={() => popRouteSafely(screen)} />
      <h1 className={styles.label}>{episodeLabel(number)}</h1>
      <MvTapSurface
        className={styles.speed}
        aria-label={pick('倍速', 'Speed')}
        onTap={() => void showDramaPlayerSpeedSheet(screen, player)}
      >
        <MvSvg icon={AppSvgIcon.dramaSpeed} size={18} color="#fff" />
        {rate === 1 ? pick('倍速', 'Speed') : rateLabel(rate)}
      </MvTapSurface>
      <MvIconButton
        icon={MvSvgIcon.more}
        iconColor="#fff"
        semanticLabel={pick('更多', 'More')}
        onPressed={onMore}
      />
    </div>
  );
}
