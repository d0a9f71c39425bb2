import { useEffect, useRef } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { Log } from '@/core/log/log';
import { useHandle } from '@/core/state/react-binding';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import type { Length } from '@/uikit/foundation/length';
import {
  type MvVapEffectPlayback,
  MvVapEffectPlaybackAdapter,
  type MvVapEffectPlaybackEvent,
} from './mv-vap-effect-playback-adapter';
import type { MvVapEffectSource } from './mv-vap-effect-source';

export interface MvVapEffectFailure {
  readonly error: unknown;
  /** The player's own, if it has said one. */
  readonly errorCode: number | null;
}

/** How a film went. Of its three ends exactly one is told, once. */
interface Owner {
  /** It can be seen. */
  readonly onStart?: (() => void) | undefined;
  readonly onCompleted: () => void;
  readonly onCanceled: () => void;
  readonly onFailure: (failure: MvVapEffectFailure) => void;
  /** The player is gone and needs the film no more. */
  readonly onNativeDisposed?: (() => void) | undefined;
}

export interface MvVapEffectPlayerProps extends Owner, Partial<MvVapEffectPlayback> {
  readonly source: MvVapEffectSource;
  readonly width: Length;
  readonly height: Length;
}

/** Plays an alpha video over whatever lies beneath it, which stays as tappable as before. */
export function MvVapEffectPlayer({ width, height, ...props }: MvVapEffectPlayerProps) {
  const bridge = useHandle(hostBridgeProvider);
  const view = useRef<HTMLDivElement>(null);
  const film = useRef<Film | null>(null);
  const newest = useRef(props);
  newest.current = props;
  const { source, mute = false, hideVisual = false } = props;

  // biome-ignore lint/correctness/useExhaustiveDependencies: the same film in a new source doesn't begin anew.
  useEffect(() => {
    const playing = new Film(bridge, view.current as HTMLElement, () => newest.current);
    film.current = playing;
    return () => {
      film.current = null;
      playing.release();
    };
  }, [bridge, source.type, source.value]);
  useEffect(() => film.current?.setMute(mute), [mute]);
  useEffect(() => film.current?.setHideVisual(hideVisual), [hideVisual]);

  return <div ref={view} style={{ position: 'relative', width, height, pointerEvents: 'none' }} />;
}

/** One film from the frame after it was asked for to the end of its player. */
class Film {
  private readonly adapter: MvVapEffectPlaybackAdapter;
  private readonly cancelStart: () => void;
  private readonly onNativeDisposed: Owner['onNativeDisposed'];
  private isPlaying = false;
  /** Its end has been told, or nobody wants to hear of it any more. */
  private isOver = false;

  constructor(
    bridge: HostBridge,
    view: HTMLElement,
    private readonly props: () => Omit<MvVapEffectPlayerProps, 'width' | 'height'>,
  ) {
    this.onNativeDisposed = props().onNativeDisposed;
    this.adapter = new MvVapEffectPlaybackAdapter(bridge, view, (event) => this.hear(event));
    this.cancelStart = afterFrame(() => this.start());
  }

  setMute(mute: boolean): void {
    if (!this.isPlaying) return;
    this.adapter
      .setMute(mute)
      .catch((error) => Log.w('[MvVapEffectPlayer] The sound stays as it was', error));
  }

  setHideVisual(hide: boolean): void {
    if (this.isPlaying) void this.adapter.setHideVisual(hide);
  }

  release(): void {
    this.isOver = true;
    this.cancelStart();
    this.adapter.dispose().then(
      () => this.onNativeDisposed?.(),
      (error) => Log.e(`[MvVapEffectPlayer] VAP 播放器释放失败 ${nameOf(error)}`),
    );
  }

  private start(): void {
    const {
      source,
      contentMode = 'scaleToFill',
      hideVisual = false,
      loop = false,
      mute = false,
    } = this.props();
    this.isPlaying = true;
    this.adapter
      .play(source, { contentMode, hideVisual, loop, mute })
      .catch((error) => this.fail(error, null));
  }

  private hear(event: MvVapEffectPlaybackEvent): void {
    if (this.isOver) return;
    const { onStart, onCompleted, onCanceled } = this.props();
    switch (event.type) {
      case 'started':
        return onStart?.();
      case 'completed':
        return this.end(onCompleted);
      case 'canceled':
        return this.end(onCanceled);
      case 'failed':
        return this.fail(new Error(event.message ?? 'VAP 播放失败'), event.errorCode);
    }
  }

  private fail(error: unknown, errorCode: number | null): void {
    if (this.isOver) return;
    const { source, onFailure } = this.props();
    // The text of a failure may hold the film's address.
    Log.e(
      `[MvVapEffectPlayer] VAP 播放失败 sourceType=${source.type} errorCode=${errorCode} ${nameOf(error)}`,
    );
    this.end(() => onFailure({ error, errorCode }));
  }

  private end(tell: () => void): void {
    if (this.isOver) return;
    this.isOver = true;
    tell();
  }
}

const nameOf = (error: unknown) => (error instanceof Error ? error.name : typeof error);
