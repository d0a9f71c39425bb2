/*
 * Picks a player by the effect's format and tells the queue when a film starts and when it is
 * over. Both kinds first wait for the film's file, fall back to the network when it can't be had,
 * and take the app's own asset when there is nothing to fetch. The instance id ties each report to
 * its play, and the file is released once the player or the reading of its bytes is done with it.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { Log } from '@/core/log/log';
import { useContainer, useHandle } from '@/core/state/react-binding';
import { MvVapEffectPlayer } from '@/shared/effects/mv-vap-effect-player';
import { localFile } from '@/shared/files/local-file';
import { MvPagAssetView } from '@/uikit/common/effects/mv-pag-asset-view';
import { useInVisit } from '../../../room/visit/use-visit';
import type { GiftFullscreenEffectPlay } from '../../domain/gift-fullscreen-effect-queue';
import { giftFilmsProvider } from '../play/gift-films';
import { giftDisplayProvider } from '../settings/gift-display-settings';
import { filmRequestOf } from './film-request';
import { normalizeGiftEffectNativeNetworkUrl } from './native-network-url';
import { useFilmFile } from './use-film-file';

interface FilmProps {
  readonly play: GiftFullscreenEffectPlay;
}

/** Plays one film over the room, once. Touches pass through it. */
export function GiftFullscreenEffectView({ play }: FilmProps) {
  switch (play.effect.format) {
    case 'vap':
      return <VapFilm play={play} />;
    case 'pag':
      return <PagFilm play={play} />;
    case 'unknown':
      return null;
  }
}

/** What the queue hears of a film. One that goes before its end is over too. */
function useReports({ instanceId }: GiftFullscreenEffectPlay) {
  const films = useHandle(giftFilmsProvider);
  const end = () => films.completeFullscreenEffect(instanceId);
  // Kept in state for its stable identity: the flag on the function outlasts renders, and setting
  // it causes none.
  const [start] = useState(() => {
    const report = () => {
      report.hasStarted = true;
      films.markFullscreenEffectPlaybackStarted(instanceId);
    };
    report.hasStarted = false;
    return report;
  });
  useEffect(
    () => () => {
      // After a regular end this reports the same instance a second time. A film that never
      // started reports nothing here.
      if (start.hasStarted) afterFrame(() => films.completeFullscreenEffect(instanceId));
    },
    [films, instanceId, start],
  );
  return { start, end };
}

/** With its picture switched off it is still to be heard. */
function VapFilm({ play }: FilmProps) {
  const { effect, instanceId } = play;
  const { start, end } = useReports(play);
  const { disableEffects, disableSound } = useInVisit(giftDisplayProvider, (display) => display);
  const request = filmRequestOf(effect);
  const file = useFilmFile(request);
  // Without a request the file stays undefined for good, so undefined means waiting only when
  // there is a request.
  if (request && file === undefined) return null;
  const source = file
    ? ({ type: 'file', value: file.path } as const)
    : request
      ? ({ type: 'network', value: normalizeGiftEffectNativeNetworkUrl(request.url) } as const)
      : ({ type: 'asset', value: effect.assetPath } as const);
  return (
    <MvVapEffectPlayer
      source={source}
      width="100%"
      height="100%"
      mute={disableSound}
      hideVisual={disableEffects}
      onStart={start}
      onCompleted={end}
      onCanceled={end}
      onFailure={({ error, errorCode }) => {
        Log.w(
          `[GiftFullscreenEffectView] VAP 全屏礼物动效失败，释放播放队列 instanceId=${instanceId} errorCode=${errorCode}`,
          error,
        );
        // There is a file to discard only if the film came from the device's cache, not from the
        // network or an asset.
        file?.discard();
        end();
      }}
      onNativeDisposed={() => file?.release()}
    />
  );
}

/** It has no sound: with its picture switched off nothing is left of it. */
function PagFilm({ play }: FilmProps) {
  const { effect } = play;
  const { start, end } = useReports(play);
  const isHidden = useInVisit(giftDisplayProvider, ({ disableEffects }) => disableEffects);
  const request = filmRequestOf(effect);
  const file = useFilmFile(request);
  const bytes = useFilmBytes(file);
  // Null bytes count as ready too: the fetch or the reading failed, and the network takes over
  // below.
  const isReady = !isHidden && (!request || bytes !== undefined);

  // biome-ignore lint/correctness/useExhaustiveDependencies: told once when it becomes so.
  useEffect(() => {
    // Hidden, it ends a frame later without having started, so that the queue moves on. This also
    // holds when the picture is switched off in the middle of a film.
    if (isHidden) return afterFrame(end);
    // The view below gets no callback for its start, so being ready counts as the start.
    if (isReady) start();
  }, [isHidden, isReady]);

  if (!isReady) return null;
  const source = bytes
    ? ({ type: 'bytes', data: bytes } as const)
    : request
      ? ({ type: 'network', data: normalizeGiftEffectNativeNetworkUrl(request.url) } as const)
      : ({ type: 'asset', data: effect.assetPath } as const);
  // A cancelled film is treated like a broken one: its file is discarded before the queue goes on.
  const giveUp = () => {
    file?.discard();
    end();
  };
  return <MvPagAssetView source={source} width="100%" height="100%" onEnd={end} onCancel={giveUp} />;
}

/** The film's content; undefined while it is being fetched, null when it can't be had. */
function useFilmBytes(file: ReturnType<typeof useFilmFile>): Uint8Array | null | undefined {
  const container = useContainer();
  const [bytes, setBytes] = useState<Uint8Array | null>();
  useEffect(() => {
    // Hands the failed fetch on as null; left undefined, the film would wait forever.
    if (file === null) setBytes(null);
    if (!file) return;
    localFile(container, { name: '', mime: null, path: file.path })
      .bytes()
      .catch(() => null)
      .then((read) => {
        // From here on the bytes are in memory and the file is no longer needed. It is released
        // after a failed reading as well.
        setBytes(read);
        file.release();
      });
  }, [container, file]);
  return bytes;
}
