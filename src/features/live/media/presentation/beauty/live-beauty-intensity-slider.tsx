/*
 * Draws a slider and turns drags, arrow keys and clicks into values within the range, which go to
 * `onChanged`. The value itself belongs to the owner; during a drag the slider shows its own
 * number and returns to the owner's when the finger leaves.
 */
import { type CSSProperties, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { followPan } from '@/uikit/gestures/follow-pan';
import type { LiveTencentBeautyValueRange } from '../../domain/live-tencent-beauty-catalogue';
import styles from './live-beauty-intensity-slider.module.css';

export interface LiveBeautyIntensitySliderProps {
  readonly label: string;
  readonly value: number;
  readonly range: LiveTencentBeautyValueRange;
  readonly enabled: boolean;
  readonly onChanged: (value: number) => void;
}

const KEY_STEP = 5;

/** How strong an item is. The number rides above the thumb; what goes both ways is drawn from the middle. */
export function LiveBeautyIntensitySlider({
  label,
  value,
  range,
  enabled,
  onChanged,
}: LiveBeautyIntensitySliderProps) {
  const { min, max, isTwoSided } = range;
  const track = useRef<HTMLDivElement>(null);
  /** Under the finger, in parts of a step; null when nobody drags. */
  const dragged = useRef<number | null>(null);
  const [shown, setShown] = useState<number | null>(null);
  const within = (wanted: number) => Math.max(min, Math.min(max, wanted));
  // The dragged number wins over `value`, so an owner that answers late can't pull the thumb back.
  const now = within(shown ?? value);

  const act = {
    moveTo(wanted: number) {
      // Kept unrounded so that small moves add up rightly. On 200 pixels for 0 to 100, two moves
      // of one pixel from 50 give 50.5 and 51; going on from the rounded 51 would end at 52.
      dragged.current = within(wanted);
      const rounded = Math.round(dragged.current);
      setShown(rounded);
      onChanged(rounded);
    },
    leave() {
      dragged.current = null;
      setShown(null);
    },
    moveBy(pixels: number) {
      const width = track.current?.clientWidth || 1;
      act.moveTo((dragged.current ?? now) + (pixels / width) * (max - min));
    },
  };
  // The pan is subscribed anew only when `enabled` changes. Through this ref it still reaches the
  // range, value and callback of the latest render.
  const newest = useRef(act);
  newest.current = act;

  useEffect(() => {
    if (!enabled) return;
    return followPan(track.current as HTMLElement, {
      axis: 'x',
      move: ({ x }) => newest.current.moveBy(x),
      end: () => newest.current.leave(),
    });
  }, [enabled]);

  const press = (event: KeyboardEvent) => {
    // Other keys find no step and keep their usual effect in the browser.
    const step = { ArrowRight: KEY_STEP, ArrowLeft: -KEY_STEP }[event.key];
    if (!step || !enabled) return;
    onChanged(within(now + step));
    event.preventDefault();
  };
  // A range without width would divide 0 by 0 and put NaN into the style.
  const shareOf = (at: number) => (max === min ? 0 : (at - min) / (max - min));
  // Sorted because a two-sided value may lie left of zero: -20 in -50 to 50 fills from 0.3 to 0.5.
  const [from, to] = [isTwoSided ? shareOf(0) : 0, shareOf(now)].sort((a, b) => a - b) as [number, number];
  const look = { '--at': shareOf(now), '--from': from, '--to': to } as CSSProperties;
  return (
    <div
      ref={track}
      className={`${styles.slider} ${enabled ? '' : styles.disabled}`}
      style={look}
      role="slider"
      tabIndex={enabled ? 0 : -1}
      aria-label={label}
      aria-valuemin={min}
      aria-valuemax={max}
      aria-valuenow={now}
      aria-disabled={!enabled}
      onKeyDown={press}
      onClick={(event) => {
        if (!enabled) return;
        const { left, width } = event.currentTarget.getBoundingClientRect();
        onChanged(Math.round(within(min + ((event.clientX - left) / width) * (max - min))));
      }}
    >
      <span className={styles.number}>{now}</span>
      <span className={styles.track}>
        <span className={styles.active} />
        {isTwoSided && <span className={styles.zero} />}
      </span>
      <span className={styles.thumb} />
    </div>
  );
}
