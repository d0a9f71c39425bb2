/*
 * Shows a sheet with the drama's cover, title and episode count above two tabs, one for the
 * synopsis and one for a grid of episodes. It opens only when the player already has its episode
 * list; otherwise the call loads the list instead. The parts of the sheet watch the player, so
 * they follow it while open, and a tap in the grid selects an episode and closes the sheet.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { episodeCountText } from '@/shared/content-cards/episode-count-text';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { DramaEpisode } from '../../../domain/drama';
import { type DramaPlayer, hasEpisodeList } from '../drama-player-controller';
import { episodeLabel, titleOf } from '../drama-player-words';
import styles from './show-drama-player-episodes-sheet.module.css';

type Tab = 'intro' | 'episodes';

/** All episodes of the drama, to choose one, and what it is about. */
export async function showDramaPlayerEpisodesSheet(
  screen: ScreenContext,
  player: DramaPlayer,
): Promise<void> {
  const controller = screen.container.handle(player);
  // This call doesn't open the sheet once the list has come; it has to be called again for that.
  if (!hasEpisodeList(controller.state)) return controller.loadEpisodes();
  await MvBottomSheet.show(screen, <Episodes player={player} />, {
    title: pick('剧集', 'Episodes'),
    showHeader: false,
  });
}

function Episodes({ player }: { readonly player: DramaPlayer }) {
  // Also the key of the scroll view: a change of tab mounts a new one, so the other tab doesn't
  // inherit the scroll offset.
  const [tab, setTab] = useState<Tab>('episodes');
  const title = useWatch(player, titleOf);
  const synopsis = useWatch(player, (state) => state.synopsis);
  const count = useWatch(player, ({ episodeCount }) => episodeCount);
  const cover = useWatch(player, ({ coverUrl }) => coverUrl);
  // The order of the keys is the order of the tabs, so the intro stands first although the
  // episodes are open at the start. `Record` demands a label for each `Tab`.
  const labels: Record<Tab, string> = {
    intro: pick('简介', 'Intro'),
    episodes: pick('剧集', 'Episodes'),
  };
  return (
    <div className={styles.sheet}>
      <div className={styles.drama}>
        <div className={styles.cover}>{cover && <MvNetImage url={cover} width="100%" height="100%" />}</div>
        <div className={styles.words}>
          <div className={styles.title}>{title}</div>
          <div className={styles.count}>{episodeCountText(count)}</div>
        </div>
      </div>
      <div className={styles.tabs} role="tablist">
        {(Object.keys(labels) as Tab[]).map((name) => (
          <MvTapSurface
            key={name}
            role="tab"
            aria-selected={name === tab}
            className={styles.tab}
            onTap={() => setTab(name)}
          >
            {labels[name]}
          </MvTapSurface>
        ))}
      </div>
      <MvScrollView key={tab} className={styles.rest}>
        {tab === 'intro' ? <p className={styles.synopsis}>{synopsis}</p> : <Grid player={player} />}
      </MvScrollView>
    </div>
  );
}

function Grid({ player }: { readonly player: DramaPlayer }) {
  const sheet = useScreen();
  const controller = useHandle(player);
  const episodes = useWatch(player, (state) => state.episodes);
  // Undefined when nothing stands at `at`; then no episode is marked as current.
  const current = useWatch(player, ({ at }) => episodes[at]?.id);
  const watched = useWatch(player, ({ completedEpisodeIds }) => completedEpisodeIds);
  // The order decides. An episode with `isWatch` false gets no look even if it is the current one,
  // and the current one looks current even if it is among the completed: with 1 and 2 completed
  // and 2 playing, only 1 looks watched.
  const lookOf = ({ id, isWatch }: DramaEpisode) => {
    if (!isWatch) return '';
    if (id === current) return styles.current;
    return watched.has(id) ? styles.watched : '';
  };
  return (
    <div className={styles.episodes}>
      {episodes.map((episode) => (
        <MvTapSurface
          key={episode.id}
          className={`${styles.episode} ${lookOf(episode)}`}
          aria-label={episodeLabel(episode.episodeNumber)}
          aria-current={episode.id === current}
          onTap={() => {
            // Called for episodes with `isWatch` false too; the grid shows them with an icon
            // instead of a number but leaves it to the controller what a tap does. The sheet
            // closes without waiting for it.
            void controller.selectEpisode(episode.id);
            sheet.close();
          }}
        >
          {episode.isWatch ? episode.episodeNumber : <MvSvg icon={AppSvgIcon.hint} size={16} color="#888" />}
        </MvTapSurface>
      ))}
    </div>
  );
}
