import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { turnWheel, type WheelTurning } from './turn-wheel';
import styles from './wheel.module.css';

export interface WheelProps {
  readonly label: string;
  readonly items: readonly string[];
  /** The item in the middle. The wheel jumps there when it is another than it has told. */
  readonly index: number;
  /** Called for each item that comes to the middle. */
  readonly onChanged: (index: number) => void;
}

/** A wheel of items that a finger turns, the chosen one in its middle. */
export function Wheel({ label, items, index, onChanged }: WheelProps) {
  const element = useRef<HTMLDivElement>(null);
  const newest = useRef(onChanged);
  newest.current = onChanged;
  const turning = useRef<WheelTurning | null>(null);

  useLayoutEffect(() => {
    const started = turnWheel(element.current as HTMLElement, (next) => newest.current(next));
    turning.current = started;
    return () => started.stop();
  }, []);
  // Also when only the items are others, since new ones have to find their places.
  useLayoutEffect(() => turning.current?.show(index, items.length), [index, items]);

  const press = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!step) return;
    event.preventDefault();
    turning.current?.turnTo(index + step);
  };
  return (
    <div
      ref={element}
      className={styles.wheel}
      role="spinbutton"
      tabIndex={0}
      aria-label={label}
      aria-valuenow={index}
      aria-valuemin={0}
      aria-valuemax={items.length - 1}
      aria-valuetext={items[index]}
      onKeyDown={press}
    >
      {items.map((item, at) => (
        <div
          key={item}
          className={styles.item}
          {...tapTarget({ onTap: () => turning.current?.turnTo(at) })}
          role="presentation"
          tabIndex={-1}
        >
          {item}
        </div>
      ))}
    </div>
  );
}
