/**
 * What dialogs and sheets have in common: they dim the page beneath and must be answered or closed before it can be
 * used again. The page stack knows their place and their order; here are the role, the keys and the barrier.
 *
 * By hand, since a headless library's dialog costs 18 kB compressed and brings a portal and a place in the order of
 * its own, both of which the page stack has already.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { useProgress, useScreen } from '@/router/use-screen';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { askToClose } from './ask-to-close';
import styles from './modal-layer.module.css';

export interface ModalLayerProps {
  /** Read out when it opens. */
  readonly label?: string | undefined;
  /** Whether a tap beside the panel closes it, with no value. */
  readonly barrierDismissible?: boolean;
  /** How the page beneath is dimmed; `clear` leaves it as it is. */
  readonly barrier?: 'scrim' | 'light' | 'blur' | 'clear';
  readonly children: ReactNode;
}

export function ModalLayer({
  label,
  barrierDismissible = true,
  barrier = 'scrim',
  children,
}: ModalLayerProps) {
  const screen = useScreen();
  const layer = useRef<HTMLDivElement>(null);
  const dimmed = useRef<HTMLButtonElement>(null);

  useProgress((progress) => {
    if (dimmed.current) dimmed.current.style.opacity = String(progress);
  });

  useEffect(() => {
    const panel = layer.current as HTMLDivElement;
    if (!panel.contains(document.activeElement)) panel.focus({ preventScroll: true });
    const press = (event: KeyboardEvent) => {
      if (event.defaultPrevented || event.isComposing || screen.navigator.view.top?.screen !== screen) return;
      if (event.key === 'Escape') void askToClose(screen);
      else if (event.key !== 'Tab' || !goRound(panel, event.shiftKey)) return;
      event.preventDefault();
    };
    document.addEventListener('keydown', press);
    return () => document.removeEventListener('keydown', press);
  }, [screen]);

  return (
    <div
      ref={layer}
      className={styles.layer}
      role="dialog"
      aria-modal="true"
      aria-label={label}
      tabIndex={-1}
    >
      <button
        ref={dimmed}
        type="button"
        className={`${styles.barrier} ${styles[barrier]}`}
        aria-label={MvUikitTexts.close}
        disabled={!barrierDismissible}
        tabIndex={-1}
        onClick={() => askToClose(screen)}
      />
      {children}
    </div>
  );
}

/** From the last control on to the first, and back. Answers whether it moved the focus. */
function goRound(panel: HTMLElement, isBackwards: boolean): boolean {
  const controls = [...panel.querySelectorAll<HTMLElement>('a[href], :enabled, [tabindex]')];
  const stops = controls.filter((control) => control.tabIndex >= 0 && control.checkVisibility());
  const [from, to] = isBackwards ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  const { activeElement } = document;
  if (from && activeElement !== from && !(isBackwards && activeElement === panel)) return false;
  to?.focus();
  return true;
}
