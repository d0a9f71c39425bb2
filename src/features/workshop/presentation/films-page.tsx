/*
 * Loads play sources for the first episodes of one drama and runs a separate player for each. The
 * page turns the API's answers into sources once, and each Film then owns a token from the shared
 * vod service. Commands go to the service with that token, and playback state comes back through a
 * listener into React state, from which the labels and buttons are drawn.
 */
import { useEffect, useState } from 'react';
import { dramaApiProvider } from '@/core/network/api/drama/drama-api';
import { useHandle } from '@/core/state/react-binding';
import { VodCorePlayerWidget } from '@/shared/media/vod/vod-core-player-widget';
import { type VodPlaySource, vodSubtitleSource } from '@/shared/media/vod/vod-play-source';
import type { VodPlaybackState } from '@/shared/media/vod/vod-playback-state';
import { vodServiceProvider } from '@/shared/media/vod/vod-service';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './films-page.module.css';
import buttons from './live-media-page.module.css';

/**
 * An upper bound: a drama with two episodes gives two players.
 */
const FILMS = 3;

/** Three encrypted films at once, each with all that a player can do. */
export function FilmsPage() {
  const drama = useHandle(dramaApiProvider);
  const [sources, setSources] = useState<readonly VodPlaySource[]>([]);

  // The requests depend on one another: a search for a single record, then its episodes, then
  // their play sources. The last step runs in parallel, and Promise.all keeps the episode order
  // and fills the page in one go once the slowest answer is in.
  useEffect(() => {
    const load = async () => {
      const { records } = await drama.search({ size: 1 });
      const episodes = await drama.getEpisodes({ videoId: records[0]?.videoId ?? '' });
      const found = await Promise.all(
        episodes.slice(0, FILMS).map(({ videoFileId }) => drama.getPlaySource({ videoFileId })),
      );
      // Optional fields become strings here, and subtitles that convert to null are left out, so
      // players receive a complete source.
      setSources(
        found.map(({ appId, fileId, psign, encryptType, subtitles }) => ({
          appId,
          fileId: fileId ?? '',
          psign: psign ?? '',
          encryptType: encryptType ?? '',
          subtitles: subtitles.map(vodSubtitleSource).filter((source) => source !== null),
        })),
      );
    };
    void load();
  }, [drama]);

  return (
    <div className={styles.page}>
      {sources.map((source) => (
        <Film key={source.fileId} source={source} />
      ))}
    </div>
  );
}

function Film({ source }: { readonly source: VodPlaySource }) {
  const service = useHandle(vodServiceProvider);
  // One token per mounted film. It separates this player's state and commands from those of its
  // neighbours on the same service.
  const [token] = useState(() => service.createViewController());
  const [state, setState] = useState<VodPlaybackState>(() => service.stateOf(token));

  // Registered before the effect that starts playback, because effects run in the order written; a
  // state sent during the start therefore reaches this component. The value returned by listen is
  // the effect's cleanup.
  useEffect(() => service.listen(setState, token), [service, token]);
  useEffect(() => {
    void service.play(token, source);
  }, [service, token, source]);
  // Kept apart from the play effect so that a new source starts on the same token, while disposal
  // waits for unmounting or a different service.
  useEffect(() => () => void service.disposeViewController(token), [service, token]);

  const { position, duration, isPlaying, isBuffering, recoveryPhase, errorMessage, subtitleText } = state;
  const seconds = (ms: number) => Math.round(ms / 1000);
  // Rebuilt on each render, so seeking starts from the position last reported. Going back from
  // 4,000 ms gives -6,000, which is raised to 0.
  const actions: Record<string, () => unknown> = {
    [isPlaying ? '暂停' : '播放']: () => (isPlaying ? service.pause(token) : service.resume(token)),
    '−10 s': () => service.seekTo(token, Math.max(0, position - 10_000)),
    '+10 s': () => service.seekTo(token, position + 10_000),
    '2×': () => service.setPlaybackRate(token, 2),
    恢复: () => service.recoverPlayback(token, source, position),
  };
  // Quality labels join the same record as keys, so they must differ from one another and from the
  // names above. The tick is part of the key, and it moves when the state reports another current
  // index.
  for (const { label, index } of state.qualities)
    actions[index === state.currentQualityIndex ? `✓ ${label}` : label] = () =>
      service.setQualityIndex(token, index);
  return (
    <section className={styles.film}>
      <VodCorePlayerWidget controller={token} />
      <div className={styles.words}>
        <span className={styles.subtitle}>{subtitleText}</span>
        <span>
          {seconds(position)} / {seconds(duration)} s {isBuffering && '加载中'}{' '}
          {recoveryPhase !== 'idle' && recoveryPhase} {errorMessage}
        </span>
        <div className={buttons.buttons}>
          {Object.entries(actions).map(([name, run]) => (
            <MvTapSurface key={name} className={buttons.button} onTap={run}>
              {name}
            </MvTapSurface>
          ))}
        </div>
      </div>
    </section>
  );
}
