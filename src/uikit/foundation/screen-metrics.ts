/**
 * What the app knows of the screen that it stands on, for code that needs numbers: inside React by `useScreenMetrics`,
 * everywhere else by `screenMetrics`. Style sheets do without it (`w(12)`, `--mv-safe-top`, motion tokens).
 */
import { useSyncExternalStore } from 'react';
import { Observable } from '@/core/async/observable';

export interface ScreenMetrics {
  /** The app's frame: the window on a phone, a phone's size on a desktop. 0 until it has been measured. */
  readonly width: number;
  readonly height: number;
  /** How much of the frame's edges the device covers. */
  readonly safeTop: number;
  readonly safeRight: number;
  readonly safeBottom: number;
  readonly safeLeft: number;
  /** How far the keyboard covers the frame from below. */
  readonly keyboardInset: number;
  readonly reducedMotion: boolean;
  /** The user's text size, as a factor. */
  readonly textScale: number;
}

class ScreenMetricsStore extends Observable {
  private metrics: ScreenMetrics = {
    width: 0,
    height: 0,
    safeTop: 0,
    safeRight: 0,
    safeBottom: 0,
    safeLeft: 0,
    keyboardInset: 0,
    reducedMotion: false,
    textScale: 1,
  };

  get value(): ScreenMetrics {
    return this.metrics;
  }

  /** Tells what was measured, or what the host knows better. */
  set(change: Partial<ScreenMetrics>): void {
    const names = Object.keys(change) as (keyof ScreenMetrics)[];
    if (names.every((name) => change[name] === this.metrics[name])) return;
    this.metrics = { ...this.metrics, ...change };
    this.tellAll();
  }
}

export const screenMetrics = new ScreenMetricsStore();

/** What `select` takes of the metrics; only its change draws the component again. */
export function useScreenMetrics<S extends string | number | boolean>(
  select: (metrics: ScreenMetrics) => S,
): S {
  const snapshot = () => select(screenMetrics.value);
  return useSyncExternalStore(screenMetrics.listen, snapshot, snapshot);
}
