/*
 * Puts together the page of one episode from the state that all pages share: the picture at the
 * bottom, a surface for the finger over it, then the status card and the controls. The page knows
 * only its index, and finds its film and its episode by it. Surface, hints and retry exist on the
 * active page alone, since the controller's actions concern the watched episode, whichever page
 * calls them.
 */
import { memo, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type DramaPlayer, filmAt, hasDramaInfo } from './drama-player-controller';
import { DramaPlayerControlsLayer } from './drama-player-controls-layer';
import styles from './drama-player-episode-view.module.css';
import { DramaPlayerMediaLayer } from './drama-player-media-layer';
import { DramaPlayerStatusCard } from './drama-player-status-card';
import { episodeLabel, titleOf } from './drama-player-words';
import { useMeetsDramaInfo } from './use-video-stage';

interface DramaPlayerEpisodeViewProps {
  readonly player: DramaPlayer;
  readonly dramaId: string;
  /** Its place in the list. */
  readonly index: number;
  /**
   * Called when the finger holds a picture that doesn't play. It should keep its identity between
   * renders, or `memo` no longer spares this page.
   */
  readonly onMore: () => void;
}

/** The page of one episode: its film shows through, with the controls over it. */
export const DramaPlayerEpisodeView = memo(function DramaPlayerEpisodeView({
  player,
  dramaId,
  index,
  onMore,
}: DramaPlayerEpisodeViewProps) {
  const controller = useHandle(player);
  // The film belongs to the seat, not to the episode. When the list shows that the episode is
  // number 7 in it, `at` and `first` both become 7, and page 7 gets the same film that page 0 had.
  const film = useWatch(player, (state) => filmAt(state, index));
  const episode = useWatch(player, ({ episodes }) => episodes[index]);
  // `at` changes when the pages have arrived, later than the controller changes films, so the page
  // that is left stays active while they move.
  const isActive = useWatch(player, ({ at }) => at === index);
  const dramaCover = useWatch(player, ({ coverUrl }) => coverUrl);
  const title = useWatch(player, titleOf);
  const { phase, failure, isPlaying, isRecovering } = film;
  const hasInfo = useWatch(player, hasDramaInfo);
  // Chooses the one layer that draws the subtitles: the controls if the picture reaches down to
  // the words, else the media layer. During a drag `hasInfo` is false and `isSeeking` true, so
  // neither does. The hook stands before `&&` because it must run in every render.
  const isLow = useMeetsDramaInfo(film.aspectRatio) && hasInfo;
  // What is said here is not said there, and the time would stand over it.
  const isSeeking = useWatch(player, (state) => state.isSeeking && isActive);
  const label = episode && episodeLabel(episode.episodeNumber);
  return (
    <>
      <DramaPlayerMediaLayer
        film={film}
        coverUrl={film.coverUrl ?? dramaCover}
        isActive={isActive}
        hasSubtitles={!isLow && !isSeeking}
      />
      {isActive && <HeldPicture player={player} isPlaying={isPlaying} onMore={onMore} />}
      <div className={styles.status}>
        {phase === 'locked' && (
          <DramaPlayerStatusCard title={label || title} message={pick('暂无权限', 'No permission')} />
        )}
        {phase === 'failed' && (
          <DramaPlayerStatusCard
            title={pick('播放失败', 'Playback failed')}
            message={failure ?? ''}
            onRetry={isActive ? () => void controller.retryCurrentEpisode() : undefined}
          />
        )}
      </div>
      {episode && (
        <DramaPlayerControlsLayer
          player={player}
          dramaId={dramaId}
          episodeId={episode.id}
          token={film.token}
          isActive={isActive}
          hasSubtitles={isLow && phase === 'ready'}
          isPaused={isActive && phase === 'ready' && !isPlaying && !isRecovering}
        />
      )}
      {isActive && isRecovering && (
        <div className={styles.hint} role="status">
          <MvLoadingIndicator size={14} color="#fff" />
          {pick('正在恢复播放...', 'Restoring playback...')}
        </div>
      )}
      {isActive && <SpeedHint player={player} />}
    </>
  );
});

interface HeldPictureProps {
  readonly player: DramaPlayer;
  readonly isPlaying: boolean;
  readonly onMore: () => void;
}

/** A tap pauses and goes on; a finger that stays makes the film run, or asks for more where it rests. */
function HeldPicture({ player, isPlaying, onMore }: HeldPictureProps) {
  const controller = useHandle(player);
  // Where the finger came down, not where the hold was recognised. From 300, a move to 350 does
  // nothing, and one to 360 reaches the 60 at which the speed is locked or given up.
  const start = useRef(0);
  const hold = () => {
    // Also for a film that rests: the controller then leaves the speed alone, but still turns no
    // page until the finger is gone.
    void controller.onVideoLongPressStart();
    if (!isPlaying) onMore();
    // The listeners sit on the window, so the release is heard wherever the finger has gone by
    // then. One abort removes all three.
    const listening = new AbortController();
    const { signal } = listening;
    const release = () => {
      listening.abort();
      void controller.onVideoLongPressEnd();
    };
    addEventListener(
      'pointermove',
      ({ clientY }) => void controller.onVideoLongPressMove(clientY - start.current),
      { signal },
    );
    // A cancelled touch has to count as a release, or the controller would think the picture held
    // and turn no more pages.
    for (const end of ['pointerup', 'pointercancel']) addEventListener(end, release, { signal });
  };
  return (
    <MvTapSurface
      className={styles.picture}
      aria-label={isPlaying ? pick('暂停', 'Pause') : pick('播放', 'Play')}
      onPointerDownCapture={({ clientY }) => {
        start.current = clientY;
      }}
      onTap={() => void controller.togglePlayPause()}
      onLongPress={hold}
    />
  );
}

function SpeedHint({ player }: { readonly player: DramaPlayer }) {
  const isHeld = useWatch(player, ({ longPressSpeeding }) => longPressSpeeding);
  // Any speed other than 1 that was chosen counts as locked. At 1.5 a hold keeps 1.5 and offers
  // the way back to 1.
  const isLocked = useWatch(player, ({ speedLocked }) => speedLocked);
  if (!isHeld) return null;
  return (
    <div className={styles.hint} role="status">
      {isLocked
        ? pick('下滑解除倍速', 'Swipe down to unlock speed')
        : pick('下滑锁定倍速', 'Swipe down to lock 2× speed')}
    </div>
  );
}
