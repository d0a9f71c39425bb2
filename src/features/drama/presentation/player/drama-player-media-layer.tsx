import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import type { DramaFilm } from './drama-film-seat';
import styles from './drama-player-media-layer.module.css';
import { FilmSubtitles } from './film-subtitles';
import { useVideoStage } from './use-video-stage';

interface DramaPlayerMediaLayerProps {
  readonly film: DramaFilm;
  /** Stands in for the picture until there is one. */
  readonly coverUrl: string | null;
  readonly isActive: boolean;
  /** False while they stand somewhere else. */
  readonly hasSubtitles: boolean;
}

/** The hole in the page through which its film is seen, and what is seen until then. */
export function DramaPlayerMediaLayer({
  film,
  coverUrl,
  isActive,
  hasSubtitles,
}: DramaPlayerMediaLayerProps) {
  const { phase, aspectRatio, token, isRecovering } = film;
  const stage = useVideoStage(aspectRatio);
  const isComing = phase === 'waiting' || phase === 'loading';
  return (
    <div className={styles.stage} style={stage}>
      {phase !== 'ready' && (
        <div className={styles.cover}>
          {isComing && coverUrl && <MvNetImage url={coverUrl} width="100%" height="100%" />}
          {isComing && isActive && !isRecovering && (
            <div className={styles.spinner}>
              <MvLoadingIndicator color="#fff" />
            </div>
          )}
        </div>
      )}
      {phase === 'ready' && hasSubtitles && (
        <div className={styles.subtitles}>
          <FilmSubtitles token={token} />
        </div>
      )}
    </div>
  );
}
