/*
 * Draws what lies over one episode's film and turns taps and drags into calls on the player's
 * controller. Each piece is read from the player's state with its own selector, and what belongs
 * to this page alone comes in as props. A drag on the bar goes to the controller, which sets
 * `isSeeking`; that comes back through `hasDramaInfo` and takes away the shade, the community
 * buttons and the words, while the bar stays. Letting go at a position ends in `seekAndPlay`,
 * which also sets a paused film going.
 */
import { memo } from 'react';
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { CommunityCommentEntryAction } from '@/shared/community/comments/community-comment-entry-action';
import { CommunityTargetFavoriteAction } from '@/shared/community/reactions/community-target-favorite-action';
import { CommunityTargetLikeAction } from '@/shared/community/reactions/community-target-like-action';
import { episodeCountText } from '@/shared/content-cards/episode-count-text';
import { FilmProgressBar } from '@/shared/media/vod/film-progress-bar';
import type { VodViewToken } from '@/shared/media/vod/vod-playback-state';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type DramaPlayer, hasDramaInfo } from './drama-player-controller';
import styles from './drama-player-controls-layer.module.css';
import { titleOf } from './drama-player-words';
import { FilmSubtitles } from './film-subtitles';
import { showDramaPlayerEpisodesSheet } from './sheets/show-drama-player-episodes-sheet';

interface DramaPlayerControlsLayerProps {
  readonly player: DramaPlayer;
  readonly dramaId: string;
  /**
   * The title leads to the drama, but likes, favourites and comments belong to this one episode.
   * Before the list is there it is the id the player was opened with, which may be a number such
   * as "3"; the list then puts the episode's own id in its place.
   */
  readonly episodeId: string;
  /**
   * The bar and the subtitles must both get the token of the film that shows through this page, or
   * they would follow a neighbour's time.
   */
  readonly token: VodViewToken;
  /**
   * False on the neighbours, which makes their whole layer `inert`, so that neither a tap nor the
   * focus reaches them.
   */
  readonly isActive: boolean;
  /** It could play and rests. */
  readonly isPaused: boolean;
  /** The picture goes down so far that its subtitles would stand behind the drama's words. */
  readonly hasSubtitles: boolean;
}

/** What lies over an episode. While the finger looks for another place in it, only the bar is left. */
export const DramaPlayerControlsLayer = memo(function DramaPlayerControlsLayer({
  player,
  dramaId,
  episodeId,
  token,
  isActive,
  isPaused,
  hasSubtitles,
}: DramaPlayerControlsLayerProps) {
  const screen = useScreen();
  const controller = useHandle(player);
  // The flag is one for the whole player. Without `isActive`, the neighbours would hide their
  // lower row as well.
  const isSeeking = useWatch(player, (state) => state.isSeeking && isActive);
  // A drag sets `uiVisible` to true, at its start and at its end. So words that were hidden before
  // the drag stay away while it lasts and are there after it.
  const hasInfo = useWatch(player, hasDramaInfo);
  const title = useWatch(player, titleOf);
  const synopsis = useWatch(player, (state) => state.synopsis);
  // Zero until the detail or the list has come, and then the tile shows the plain word. A count
  // from the detail wins over the length of the list: with 80 there and 60 here it stays 80.
  const count = useWatch(player, ({ episodeCount }) => episodeCount);
  return (
    <div className={styles.layer} inert={!isActive}>
      {hasInfo && <div className={styles.shade} />}
      {hasInfo && <CommunityActions episodeId={episodeId} />}
      {isPaused && !isSeeking && (
        <div className={styles.pause}>
          <MvTapSurface aria-label={pick('播放', 'Play')} onTap={() => void controller.togglePlayPause()}>
            <MvSvg icon={AppSvgIcon.dramaPause} size={36} color="#fff" />
          </MvTapSurface>
        </div>
      )}
      <div className={styles.foot}>
        {hasSubtitles && (
          <div className={styles.subtitles}>
            <FilmSubtitles token={token} />
          </div>
        )}
        {hasInfo && (
          <div className={styles.info}>
            <MvTapSurface
              className={styles.title}
              onTap={() => void AppRouteFacade.pushDramaDetail(screen, dramaId)}
            >
              {title}
            </MvTapSurface>
            <div className={styles.synopsis}>{synopsis}</div>
          </div>
        )}
        <FilmProgressBar
          token={token}
          onDrag={(isDragging) => controller.onProgressDrag(isDragging)}
          onSeek={(position) => void controller.seekAndPlay(position)}
        />
        <div className={`${styles.row} ${isSeeking ? styles.hidden : ''}`}>
          <MvTapSurface
            className={styles.tile}
            onTap={() => void showDramaPlayerEpisodesSheet(screen, player)}
          >
            <MvSvg icon={AppSvgIcon.dramaSeries} size={16} color="#fff" />
            <span className={styles.label}>
              {count > 0 ? episodeCountText(count) : pick('剧集', 'Episodes')}
            </span>
            <span>{pick('展开', 'Expand')}</span>
            <MvSvg icon={AppSvgIcon.rightArrow} size={12} color="#fff" />
          </MvTapSurface>
          <ImmersiveToggle player={player} />
        </div>
      </div>
    </div>
  );
});

const CommunityActions = memo(function CommunityActions({ episodeId }: { readonly episodeId: string }) {
  const target = CommunityTarget.video(episodeId);
  return (
    <div className={styles.actions}>
      <CommunityTargetFavoriteAction target={target} />
      <CommunityCommentEntryAction target={target} />
      <CommunityTargetLikeAction target={target} />
    </div>
  );
});

/**
 * It stands in the lower row, outside of what `hasInfo` shows, because it has to stay within reach
 * once the words are hidden.
 */
function ImmersiveToggle({ player }: { readonly player: DramaPlayer }) {
  const controller = useHandle(player);
  // Read from `uiVisible` and not from `hasDramaInfo`, which also turns false during a drag
  // although nobody has hidden anything.
  const isShown = useWatch(player, ({ uiVisible }) => uiVisible);
  return (
    <MvIconButton
      icon={isShown ? AppSvgIcon.icImmersiveOn : AppSvgIcon.icImmersiveOff}
      iconColor="#fff"
      dimension={40}
      semanticLabel={pick('清屏', 'Hide UI')}
      onPressed={() => controller.toggleUiVisible()}
    />
  );
}
