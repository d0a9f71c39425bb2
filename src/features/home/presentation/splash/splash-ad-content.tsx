/*
 * Draws one splash advertisement with the component that its media type selects from a table, and
 * tells the splash controller how it gets on. A plain picture reports nothing. The moving kinds
 * call end when they have played through, which lets the splash go on to home. A reported failure
 * makes the controller put the brand's picture in the advertisement's place.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { useHandle } from '@/core/state/react-binding';
import { MvVapEffectPlayer } from '@/shared/effects/mv-vap-effect-player';
import { MvPagAssetView } from '@/uikit/common/effects/mv-pag-asset-view';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import type { SplashAdMediaType, SplashAdvertisement } from '../../domain/splash-advertisement';
import { readAnimatedImageDuration } from './read-animated-image-duration';
import styles from './splash-ad-content.module.css';
import { splashProvider } from './splash-controller';
import { splashMedia } from './splash-media';

/** How near to its end a video counts as seen. */
const VIDEO_END_S = 0.2;

interface AdProps {
  /** Where the picture, the video or the animation is; empty when there is none. */
  readonly address: string;
}

/** An advertisement over the whole page. Those that move tell the splash how they get on. */
export function SplashAdContent({
  advertisement: { address, type },
}: {
  advertisement: SplashAdvertisement;
}) {
  const Ad = ads[type];
  return <Ad address={resolveImageUrl(address)} />;
}

const ads: Readonly<Record<SplashAdMediaType, (props: AdProps) => ReactNode>> = {
  staticImage: StillAd,
  unknown: StillAd,
  animatedImage: AnimatedImageAd,
  video: VideoAd,
  vapEffect: TransparentVideoAd,
  pagEffect: PagAd,
};

function StillAd({ address }: AdProps) {
  return <img {...splashMedia} src={address} alt="" />;
}

/** Ends when all its frames have been shown once. */
function AnimatedImageAd({ address }: AdProps) {
  const splash = useHandle(splashProvider);
  useEffect(() => {
    const stop = new AbortController();
    let cancel = () => {};
    readAnimatedImageDuration(address, stop.signal).then(
      (ms) => {
        if (stop.signal.aborted) return;
        // The controller adds its 15 seconds of allowed silence to this: for 4000 ms it would wait
        // 19,000, so the timer below ends the advertisement first.
        splash.hearOfAdvertisement(ms);
        cancel = clock.after(ms, () => splash.end());
      },
      (error) => {
        // Aborting the fetch also lands here. Without this check, leaving the page would count as
        // a failed advertisement.
        if (stop.signal.aborted) return;
        Log.w('开屏动图广告播放时长解析失败', error);
        splash.advertisementFailed();
      },
    );
    return () => {
      // Stops whichever of the two is still going, the download or the timer, so that a picture
      // already gone can't end the splash.
      stop.abort();
      cancel();
    };
  }, [address, splash]);
  return <StillAd address={address} />;
}

/** Without sound, so that it may begin by itself. */
function VideoAd({ address }: AdProps) {
  const splash = useHandle(splashProvider);
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    // Not before the page listens: a film that isn't there fails at once.
    if (video.current) video.current.src = address;
  }, [address]);
  const follow = () => {
    const { currentTime = 0, duration = 0 } = video.current ?? {};
    // Each time update restarts the controller's 15 seconds, so a film of any length may play on,
    // while one that stalls that long is ended.
    splash.hearOfAdvertisement();
    // A film of 10 s counts as seen from 9.8 s. Until its length is known the duration is NaN, for
    // which the comparison is false.
    if (duration > 0 && currentTime >= duration - VIDEO_END_S) splash.end();
  };
  return (
    <video
      {...splashMedia}
      ref={video}
      autoPlay
      muted
      playsInline
      disablePictureInPicture
      onTimeUpdate={follow}
      onEnded={() => splash.end()}
      onError={() => splash.advertisementFailed()}
    />
  );
}

function PagAd({ address }: AdProps) {
  // No sign of life is sent while it plays, so the 15 seconds that began when it was shown hold
  // for the whole effect.
  const splash = useHandle(splashProvider);
  const end = () => splash.end();
  return (
    <div className={styles.ground}>
      <MvPagAssetView
        source={{ type: 'network', data: address }}
        width="100%"
        height="100%"
        onEnd={end}
        onCancel={end}
      />
    </div>
  );
}

function TransparentVideoAd({ address }: AdProps) {
  const splash = useHandle(splashProvider);
  const end = () => splash.end();
  return (
    <div className={styles.ground}>
      <MvVapEffectPlayer
        source={{ type: 'network', value: address }}
        width="100%"
        height="100%"
        mute
        onCompleted={end}
        onCanceled={end}
        onFailure={() => splash.advertisementFailed()}
      />
    </div>
  );
}
