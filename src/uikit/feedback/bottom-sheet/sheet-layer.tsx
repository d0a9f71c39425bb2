import {
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { AnimatedValue } from '@/core/motion/animated-value';
import { useProgress, useScreen } from '@/router/use-screen';
import { askToClose } from '@/uikit/core/overlay/ask-to-close';
import { ModalLayer, type ModalLayerProps } from '@/uikit/core/overlay/modal-layer';
import { keepFieldInSight } from '@/uikit/form/input/keep-field-in-sight';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { dragToClose } from './drag-to-close';
import styles from './sheet-layer.module.css';

export interface SheetLayerProps {
  readonly label?: string;
  /** It stands on the keyboard; otherwise the keyboard covers its foot. */
  readonly avoidKeyboard?: boolean;
  /** A list in it pulls the sheet down too, once it is at its top. */
  readonly contentPulls?: boolean;
  readonly barrier?: ModalLayerProps['barrier'];
  /** The colour of its surface, where that isn't the theme's. */
  readonly surface?: string;
  readonly children: ReactNode;
}

/** Brings a sheet up from the lower edge. */
export function SheetLayer({
  label,
  avoidKeyboard = false,
  contentPulls = false,
  barrier,
  surface,
  children,
}: SheetLayerProps) {
  const screen = useScreen();
  const sheet = useRef<HTMLDivElement>(null);
  const [place] = useState(() => new SheetPlace(sheet));

  useProgress((progress, isLeaving) => {
    place.move({ hidden: 1 - (isLeaving ? mvMotion.accelerate : mvMotion.decelerate)(progress) });
  });
  useEffect(
    () =>
      dragToClose(sheet.current as HTMLElement, {
        place: (dragged) => place.move({ dragged }),
        close: () => askToClose(screen),
        contentPulls,
      }),
    [place, screen, contentPulls],
  );
  useLayoutEffect(
    () => (avoidKeyboard ? standOnKeyboard(sheet.current as HTMLElement, place) : undefined),
    [avoidKeyboard, place],
  );

  return (
    <ModalLayer label={label} barrier={barrier}>
      <div
        ref={sheet}
        className={styles.sheet}
        style={surface ? ({ '--mv-color-surface': surface } as CSSProperties) : undefined}
      >
        {children}
      </div>
    </ModalLayer>
  );
}

/**
 * Three things move a sheet, and add up: its way in and out (as a part of its height), the finger that pulls it down,
 * and the keyboard that comes up beneath it (both in pixels).
 */
class SheetPlace {
  private readonly below = { hidden: 1, dragged: 0, lifted: 0 };

  constructor(private readonly sheet: RefObject<HTMLElement | null>) {}

  move(change: Partial<SheetPlace['below']>): void {
    const { hidden, dragged, lifted } = Object.assign(this.below, change);
    if (!this.sheet.current) return;
    this.sheet.current.style.transform = `translateY(calc(${hidden * 100}% + ${dragged + lifted}px))`;
  }
}

/** Gives the sheet its new place at once and lets it move there from the old one. */
function standOnKeyboard(sheet: HTMLElement, place: SheetPlace): () => void {
  const lift = new AnimatedValue();
  const stopLift = lift.listen((lifted) => place.move({ lifted }));
  let inset = 0;
  const follow = () => {
    const { keyboardInset } = screenMetrics.value;
    if (keyboardInset === inset) return;
    inset = keyboardInset;
    const before = sheet.getBoundingClientRect().top;
    sheet.style.setProperty('--keyboard', `${inset}px`);
    keepFieldInSight(sheet);
    lift.set(lift.value + before - sheet.getBoundingClientRect().top);
    void lift.animateTo(0, MvMotion.resolveDuration(mvMotion.fast), mvMotion.standard);
  };
  follow();
  const stopMetrics = screenMetrics.listen(follow);
  return () => {
    stopMetrics();
    stopLift();
    lift.stop();
  };
}
