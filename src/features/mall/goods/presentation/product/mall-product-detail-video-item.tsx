import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useHandle } from '@/core/state/react-binding';
import { useOnTop } from '@/router/use-screen';
import { filmSoundProvider } from '@/shared/media/film-sound';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mall-product-detail-video-item.module.css';
import { playableVideoUrl } from './playable-video-url';

const SPEAKER = 'M14 38H32L56 16V84L32 62H14Z';
const WAVES = 'M68 34a22 22 0 0 1 0 32M80 22a38 38 0 0 1 0 56';
const CROSS = 'M68 38 90 62M90 38 68 62';

interface MallProductDetailVideoItemProps {
  readonly url: string;
  /** Stands there until the film can be seen, and in place of one that can't. */
  readonly poster: string;
  /** Its page of the gallery is the one that is shown. */
  readonly isCurrent: boolean;
  /** The user has stopped it. */
  readonly isPaused: boolean;
  readonly onTogglePaused: () => void;
  readonly isMuted: boolean;
  readonly onToggleMuted: () => void;
}

/** A film among a product's pictures. It plays while it can be seen, unless the user has stopped it. */
export function MallProductDetailVideoItem({
  url,
  poster,
  isCurrent,
  isPaused,
  onTogglePaused,
  isMuted,
  onToggleMuted,
}: MallProductDetailVideoItemProps) {
  const film = useRef<HTMLVideoElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  const [isReady, setReady] = useState(false);
  const isOnTop = useOnTop();
  const isInSight = useInSight(film);
  const address = playableVideoUrl(url);
  // A film that plays costs a fifth of the frames, also where nobody sees it.
  const plays = isReady && isCurrent && isOnTop && isInSight && !isPaused;
  const isHeard = plays && !isMuted;
  const sound = useHandle(filmSoundProvider);

  useEffect(() => {
    const video = film.current as HTMLVideoElement;
    if (!plays) return video.pause();
    // The browser may refuse sound that nobody has asked for.
    video.play().catch(() => {});
  }, [plays]);
  // React sets the attribute only once.
  useLayoutEffect(() => {
    if (film.current) film.current.muted = isMuted;
  }, [isMuted]);
  useEffect(() => (isHeard ? sound.take() : undefined), [isHeard, sound]);

  const follow = () => {
    const { currentTime, duration } = film.current as HTMLVideoElement;
    const part = duration > 0 ? Math.min(1, currentTime / duration) : 0;
    if (bar.current) bar.current.style.transform = `scaleX(${part})`;
  };
  return (
    <MvTapSurface
      className={styles.film}
      aria-label={isPaused ? pick('播放', 'Play') : pick('暂停', 'Pause')}
      onTap={isReady ? onTogglePaused : undefined}
    >
      <video
        ref={film}
        className={styles.picture}
        src={address || undefined}
        preload={isCurrent ? 'auto' : 'metadata'}
        loop
        muted
        playsInline
        onLoadedData={() => setReady(true)}
        onTimeUpdate={follow}
        onError={() => {
          setReady(false);
          Log.e('商品详情视频初始化失败', film.current?.error);
        }}
      />
      {!isReady && poster && (
        <div className={styles.picture}>
          <MvNetImage url={poster} width="100%" height="100%" />
        </div>
      )}
      {isReady && isPaused && (
        <div className={styles.paused}>
          <LineGlyph path="M34 22V78L80 50Z" strokeWidth={8} />
        </div>
      )}
      <MvTapSurface
        className={styles.sound}
        role="button"
        aria-label={pick('声音', 'Sound')}
        aria-pressed={!isMuted}
        onTap={onToggleMuted}
      >
        <LineGlyph path={`${SPEAKER}${isMuted ? CROSS : WAVES}`} strokeWidth={7} />
      </MvTapSurface>
      <div className={styles.progress}>
        <div ref={bar} />
      </div>
    </MvTapSurface>
  );
}

function useInSight(element: React.RefObject<Element | null>): boolean {
  const [isInSight, setInSight] = useState(true);
  useEffect(() => {
    const sight = new IntersectionObserver((entries) => setInSight(entries.at(-1)?.isIntersecting ?? true));
    sight.observe(element.current as Element);
    return () => sight.disconnect();
  }, [element]);
  return isInSight;
}
