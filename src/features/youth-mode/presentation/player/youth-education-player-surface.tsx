/*
 * Draws what lies over the film of the current lesson, and passes taps, retries and seeks to the
 * controller. The phase decides the layers: loading shows the lesson's cover and a spinner, ready
 * leaves the film open to view, and failed puts a retry button in place of the words and the bar.
 * Nothing is kept here, so the layers follow the watched state.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { FilmProgressBar } from '@/shared/media/vod/film-progress-bar';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { YouthEducationPlayer } from './youth-education-player-controller';
import styles from './youth-education-player-surface.module.css';

/** The lesson that plays: its film shows through, with a few words and the bar over it. A tap pauses and goes on. */
export function YouthEducationPlayerSurface({ player }: { readonly player: YouthEducationPlayer }) {
  const controller = useHandle(player);
  const { videos, currentIndex, viewToken, phase, isPlaying, aspectRatio } = useWatch(player);
  // Undefined while the list is empty; the cover picture and the foot then stay away.
  const video = videos[currentIndex];
  // The phase is part of the test because isPlaying is also false while loading and after a
  // failure, when a pause sign would mislead.
  const isPaused = phase === 'ready' && !isPlaying;
  // The first element is empty and has the same aspect ratio as the film beneath, or none while
  // that is unknown. The tap area is there in all phases, but togglePlayback ignores a tap unless
  // the phase is ready.
  return (
    <>
      <div className={styles.stage} style={{ aspectRatio: aspectRatio ?? undefined }} />
      {phase !== 'ready' && (
        <div className={styles.cover}>
          {phase === 'loading' && video?.coverUrl && (
            <MvNetImage url={video.coverUrl} width="100%" height="100%" />
          )}
        </div>
      )}
      <MvTapSurface
        className={styles.picture}
        aria-label={isPlaying ? pick('暂停', 'Pause') : pick('播放', 'Play')}
        onTap={() => void controller.togglePlayback()}
      />
      {phase === 'loading' && (
        <div className={styles.state}>
          <MvStateView state="loading" message={pick('加载中...', 'Loading...')} />
        </div>
      )}
      {phase === 'failed' && (
        <div className={styles.state} data-failed="">
          <MvStateView
            state="error"
            message={pick('视频暂不可用，请稍后重试', 'This video is unavailable. Please try again later.')}
            actionLabel={pick('重试', 'Retry')}
            onAction={() => void controller.retry()}
          />
        </div>
      )}
      {isPaused && (
        <div className={styles.pause}>
          <MvSvg icon={AppSvgIcon.dramaPause} size={32} color="#fff" />
        </div>
      )}
      {video && phase !== 'failed' && (
        <div className={styles.foot}>
          <h1 className={styles.title}>{video.title.trim() || pick('宣传教育视频', 'Educational Video')}</h1>
          <p className={styles.description}>
            {video.description.trim() ||
              pick('适合青少年观看的宣传教育内容。', 'Educational content suitable for teenagers.')}
          </p>
          {/* Until there is a picture the player still tells where the lesson before it was. */}
          <div className={phase === 'loading' ? styles.waits : undefined}>
            <FilmProgressBar token={viewToken} onSeek={(position) => void controller.seekTo(position)} />
          </div>
        </div>
      )}
    </>
  );
}
