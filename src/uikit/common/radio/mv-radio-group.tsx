import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { AnimatedValue } from '@/core/motion/animated-value';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { moveFocus } from '../move-focus';
import { MvRadio, type MvRadioLook } from './mv-radio';
import styles from './mv-radio-group.module.css';

export interface MvRadioOption<T> {
  readonly value: T;
  readonly label: string;
  readonly disabled?: boolean;
}

export interface MvRadioChangeEvent<T> {
  readonly value: T;
  readonly name: string | undefined;
}

export interface MvRadioGroupProps<T> extends MvRadioLook {
  readonly options: readonly MvRadioOption<T>[];
  /** None is chosen when it belongs to no option. */
  readonly value: T | null | undefined;
  /** Told the choice that is wanted; it shows once the caller passes it. Without it nothing can be chosen. */
  readonly onChanged?: ((event: MvRadioChangeEvent<T>) => void) | undefined;
  /** Comes back with every choice. */
  readonly name?: string;
  readonly disabled?: boolean;
}

/** One choice among a few, in a row that scrolls to what is chosen. */
export function MvRadioGroup<T>({
  options,
  value,
  onChanged,
  name,
  disabled = false,
  ...look
}: MvRadioGroupProps<T>) {
  const { optionType = 'defaultType', buttonStyle = 'outline', size = 'defaultSize' } = look;
  const isSolid = optionType === 'button' && buttonStyle === 'solid';
  const scroller = useRef<HTMLDivElement>(null);
  const indicator = useRef<HTMLSpanElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: They are what moves the chosen one.
  useLayoutEffect(() => {
    const row = scroller.current as HTMLDivElement;
    const chosen = row.querySelector<HTMLElement>('[aria-checked="true"]');
    if (indicator.current) layBeneath(chosen, indicator.current);
    return chosen ? scrollToMiddle(row, chosen) : undefined;
  }, [value, options.length, optionType, buttonStyle, size]);

  return (
    <div className={isSolid ? styles.track : styles.group}>
      <div
        ref={scroller}
        role="radiogroup"
        className={`${styles.row} ${styles[optionType]}`}
        onKeyDown={chooseByKey}
      >
        {isSolid && <span ref={indicator} className={styles.indicator} hidden />}
        {options.map((option, index) => (
          <MvRadio
            // biome-ignore lint/suspicious/noArrayIndexKey: Two may have one label, and one of them would stay for ever.
            key={index}
            {...look}
            label={option.label}
            isSelected={option.value === value}
            disabled={disabled || option.disabled}
            onSelected={onChanged && (() => onChanged({ value: option.value, name }))}
          />
        ))}
      </div>
    </div>
  );
}

function chooseByKey(event: KeyboardEvent<HTMLElement>): void {
  const option = moveFocus(event.key, event.currentTarget, 'radio');
  if (!option) return;
  event.preventDefault();
  option.click();
}

/** It slides from one pill to the next; where none was chosen before it is there at once. */
function layBeneath(chosen: HTMLElement | null, indicator: HTMLElement): void {
  indicator.hidden = !chosen;
  if (!chosen) return;
  indicator.style.left = `${chosen.offsetLeft}px`;
  indicator.style.width = `${chosen.offsetWidth}px`;
}

/** As far as the row's ends allow. Answers how to stop. */
function scrollToMiddle(row: HTMLElement, chosen: HTMLElement): () => void {
  const wanted = chosen.offsetLeft + (chosen.offsetWidth - row.clientWidth) / 2;
  const left = Math.max(0, Math.min(wanted, row.scrollWidth - row.clientWidth));
  const scrolled = new AnimatedValue(row.scrollLeft);
  scrolled.listen((now) => {
    row.scrollLeft = now;
  });
  const { normal, standard } = mvMotion;
  void scrolled.animateTo(left, MvMotion.resolveDuration(normal), MvMotion.resolveCurve(standard));
  return () => scrolled.stop();
}
