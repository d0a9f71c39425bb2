import { type KeyboardEvent, useEffect, useLayoutEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { followPan } from '@/uikit/gestures/follow-pan';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import styles from './film-progress-bar.module.css';
import { filmTime } from './film-time';
import type { VodViewToken } from './vod-playback-state';
import { vodServiceProvider } from './vod-service';

export interface FilmProgressBarProps {
  readonly token: VodViewToken;
  /** The finger is on its way to another place. Nothing is sought before it lets go. */
  readonly onDrag?: (isDragging: boolean) => void;
  /** In milliseconds. */
  readonly onSeek: (position: number) => void;
}

const KEY_STEP_MS = 5000;

/**
 * How far a film is, and the way to another place in it. It hears the film by itself and writes to its elements, so that
 * one that plays draws no component.
 */
export function FilmProgressBar({ token, onDrag, onSeek }: FilmProgressBarProps) {
  const service = useHandle(vodServiceProvider);
  const bar = useRef<HTMLDivElement>(null);
  const newest = useRef({ onDrag, onSeek });
  newest.current = { onDrag, onSeek };
  /** Where the finger is, while it drags. */
  const wanted = useRef<number | null>(null);

  useLayoutEffect(() => {
    const root = bar.current as HTMLElement;
    const part = (name: string) => root.querySelector<HTMLElement>(`.${styles[name]}`) as HTMLElement;
    const [done, thumbs, time] = [part('done'), part('thumbs'), part('time')];
    const show = () => {
      const { position, duration } = service.stateOf(token);
      const shown = wanted.current ?? position;
      const gone = duration > 0 ? Math.max(0, Math.min(1, shown / duration)) : 0;
      done.style.transform = `translateX(${(gone - 1) * 100}%)`;
      thumbs.style.transform = `translateX(${gone * 100}%)`;
      time.hidden = wanted.current === null;
      const text = `${filmTime(shown)} / ${filmTime(duration)}`;
      if (!time.hidden) time.textContent = text;
      root.ariaValueNow = String(Math.round(gone * 100));
      root.ariaValueText = text;
    };
    show();
    const stopHearing = service.listen(show, token);

    let left = 0;
    let width = 1;
    let x = 0;
    let isSeeking = false;
    const measure = () => {
      const box = root.getBoundingClientRect();
      left = box.left;
      width = Math.max(1, box.width);
    };
    const positionAt = (clientX: number) => {
      const { duration } = service.stateOf(token);
      return Math.round(duration * Math.max(0, Math.min(1, (clientX - left) / width)));
    };
    const noteFinger = (event: PointerEvent) => {
      x = event.clientX;
    };
    const move = (to: number | null) => {
      wanted.current = to;
      show();
    };
    const end = (isWanted: boolean) => {
      const to = wanted.current;
      if (!isSeeking) return;
      isSeeking = false;
      move(null);
      newest.current.onDrag?.(false);
      if (isWanted && to !== null) newest.current.onSeek(to);
    };
    root.addEventListener('pointerdown', noteFinger);
    root.addEventListener('pointermove', noteFinger);
    const stopPan = followPan(root, {
      axis: 'both',
      begin: (way) => {
        // A finger that goes up or down from here turns no page either: it has missed the bar.
        isSeeking = Math.abs(way.x) >= Math.abs(way.y) && service.stateOf(token).duration > 0;
        if (!isSeeking) return true;
        measure();
        newest.current.onDrag?.(true);
        move(positionAt(x));
        return true;
      },
      move: () => isSeeking && move(positionAt(x)),
      end: () => end(true),
      cancel: () => end(false),
    });
    const seekHere = (event: MouseEvent) => {
      // Keys have their own way, and a click by a screen reader has no place.
      if (event.detail === 0 || service.stateOf(token).duration <= 0) return;
      measure();
      newest.current.onSeek(positionAt(event.clientX));
    };
    root.addEventListener('click', seekHere);
    return () => {
      stopHearing();
      stopPan();
      root.removeEventListener('pointerdown', noteFinger);
      root.removeEventListener('pointermove', noteFinger);
      root.removeEventListener('click', seekHere);
    };
  }, [service, token]);

  // A page that goes while the finger is down.
  useEffect(() => () => void (wanted.current !== null && newest.current.onDrag?.(false)), []);

  const seekByKey = (event: KeyboardEvent) => {
    const way = { ArrowRight: 1, ArrowLeft: -1 }[event.key];
    const { position, duration } = service.stateOf(token);
    if (!way || duration <= 0) return;
    event.preventDefault();
    onSeek(Math.max(0, Math.min(duration, position + way * KEY_STEP_MS)));
  };
  return (
    <div
      ref={bar}
      {...tapTarget({ onTap: () => {} })}
      className={styles.bar}
      role="slider"
      tabIndex={0}
      aria-label={pick('播放进度', 'Progress')}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={0}
      onKeyDown={seekByKey}
    >
      <div className={styles.track}>
        <div className={styles.done} />
      </div>
      <div className={styles.thumbs}>
        <div className={styles.thumb} />
      </div>
      <output className={styles.time} hidden />
    </div>
  );
}
