import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { clock } from '@/core/async/clock';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import styles from './mv-tooltip.module.css';

export interface MvTooltipProps {
  readonly message: string;
  /** The control that the message is about: one element. */
  readonly children: ReactNode;
}

type Phase = 'hidden' | 'held' | 'released' | 'left' | 'fading';

/** How long each phase lasts that ends by itself. */
const PHASE_MS: Partial<Record<Phase, number>> = { released: 1500, left: 100, fading: 75 };

/** Says what a control is for while a finger rests on it, and for a moment after. A tap stays a tap. */
export function MvTooltip({ message, children }: MvTooltipProps) {
  const [phase, setPhase] = useState<Phase>('hidden');
  useEffect(() => {
    const ms = PHASE_MS[phase];
    if (ms === undefined) return;
    return clock.after(ms, () => setPhase(phase === 'fading' ? 'hidden' : 'fading'));
  }, [phase]);
  const letGo = () => setPhase((now) => (now === 'held' ? 'released' : now));
  return (
    <span
      className={styles.anchor}
      {...tapTarget({ onLongPress: () => setPhase('held') })}
      onPointerUp={letGo}
      onPointerCancel={letGo}
      // Whatever the finger goes on to drag hears of its end, and this doesn’t.
      onLostPointerCapture={letGo}
      onPointerLeave={({ pointerType }) => {
        if (pointerType === 'mouse') setPhase((now) => (now === 'held' || now === 'released' ? 'left' : now));
      }}
    >
      {children}
      {phase !== 'hidden' && <Bubble message={message} isFading={phase === 'fading'} />}
    </span>
  );
}

/** Stands in the browser's top layer, so that nothing around the control cuts it off. */
function Bubble({ message, isFading }: { message: string; isFading: boolean }) {
  const bubble = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const element = bubble.current as HTMLSpanElement;
    element.showPopover();
    placeBeside(element, element.parentElement?.firstElementChild as Element);
  }, []);
  return (
    <span
      ref={bubble}
      popover="manual"
      role="tooltip"
      className={`${styles.bubble} ${isFading ? styles.fading : ''}`}
    >
      {message}
    </span>
  );
}

const GAP = 8;

/** Above the control, where the finger doesn't hide it; below where there is no room above. */
function placeBeside(bubble: HTMLElement, control: Element): void {
  const { left, top, bottom, width } = control.getBoundingClientRect();
  const { offsetWidth, offsetHeight } = bubble;
  const above = top - GAP - offsetHeight;
  const centred = left + (width - offsetWidth) / 2;
  bubble.style.left = `${Math.max(GAP, Math.min(centred, innerWidth - GAP - offsetWidth))}px`;
  bubble.style.top = `${above < GAP ? bottom + GAP : above}px`;
}
