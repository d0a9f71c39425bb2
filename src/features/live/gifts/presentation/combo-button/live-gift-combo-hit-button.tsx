import { useEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import { useContainer } from '@/core/state/react-binding';
import { hapticImpact } from '@/shared/device/haptic-impact';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { ComboHit, type ComboHitOwner } from './combo-hit';
import { HitEffects } from './hit-effects';
import styles from './live-gift-combo-hit-button.module.css';

/** Where chevrons may fly: an element that covers the screen, among those around the button. */
export const comboSky = { 'data-combo-sky': true };

export interface ComboCount {
  readonly count: number;
  listen(tell: () => void): () => void;
}

export interface LiveGiftComboHitButtonProps extends ComboHitOwner {
  readonly comboCount: ComboCount;
}

const badgeGrowth = cubicBezier(0.175, 0.885, 0.32, 1.275);
const badgeFade = cubicBezier(0, 0, 0.58, 1);

/** The round button of a running combo. It is drawn once; every hit after that is the machine's and the canvas's work. */
export function LiveGiftComboHitButton(props: LiveGiftComboHitButtonProps) {
  const container = useContainer();
  const button = useRef<HTMLButtonElement>(null);
  const badge = useRef<HTMLSpanElement>(null);
  const newest = useRef(props);
  newest.current = props;

  useEffect(() => {
    const element = button.current as HTMLButtonElement;
    const effects = new HitEffects(element, element.closest<HTMLElement>('[data-combo-sky]'));
    const hit = new ComboHit(
      {
        onComboHit: () => newest.current.onComboHit(),
        onCountdownExpired: () => newest.current.onCountdownExpired(),
        onFlushRemainder: () => newest.current.onFlushRemainder(),
        onPressingChanged: (isPressing) => newest.current.onPressingChanged(isPressing),
      },
      { playHit: () => effects.playHit(), impact: (strength) => hapticImpact(container, strength) },
      screenMetrics.value.reducedMotion,
    );
    const stops = [
      hit.ring.listen((ring) => effects.show({ ring })),
      hit.glow.listen((glow) => effects.show({ glow })),
      hit.tapScale.listen((tapScale) => effects.show({ tapScale })),
      hit.badge.listen((shown) => {
        const scale = screenMetrics.value.reducedMotion ? 1 : 0.55 + 0.45 * badgeGrowth(shown);
        write(badge, { opacity: `${badgeFade(shown)}`, scale: `${scale}` });
      }),
      screenMetrics.listen(() => {
        const { reducedMotion } = screenMetrics.value;
        hit.setReducedMotion(reducedMotion);
        if (reducedMotion) effects.clear();
      }),
      followFinger(element, hit),
    ];
    return () => {
      for (const stop of stops) stop();
      hit.dispose();
      effects.dispose();
    };
  }, [container]);

  const { comboCount } = props;
  useEffect(() => {
    const element = button.current as HTMLElement;
    const label = badge.current?.firstElementChild as HTMLElement;
    const show = () => {
      const text = String(comboCount.count);
      label.textContent = text;
      label.style.scale = String(Math.min(1, FITS / text.length));
      element.ariaDescription = text;
    };
    show();
    return comboCount.listen(show);
  }, [comboCount]);

  return (
    <button ref={button} type="button" className={styles.button} aria-label={pick('连击', 'Combo')}>
      <span ref={badge} className={styles.badge} aria-hidden="true">
        <span />
      </span>
    </button>
  );
}

/** So many digits fill the badge. */
const FITS = 4;

function write({ current }: { readonly current: HTMLElement | null }, style: Partial<CSSStyleDeclaration>) {
  if (current) Object.assign(current.style, style);
}

/** One finger at a time owns the button, wherever it strays. A key or a screen reader taps. */
function followFinger(element: HTMLElement, hit: ComboHit): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  let finger: number | null = null;
  const lift = ({ pointerId }: PointerEvent) => {
    if (pointerId !== finger) return;
    finger = null;
    hit.release();
  };
  element.addEventListener(
    'pointerdown',
    (event) => {
      // The sheet and its pages would take a finger that strays, and nobody would hear it lift.
      event.stopPropagation();
      if (finger !== null || event.button !== 0) return;
      element.setPointerCapture(event.pointerId);
      if (hit.press()) finger = event.pointerId;
    },
    { signal },
  );
  element.addEventListener('pointerup', lift, { signal });
  element.addEventListener('pointercancel', lift, { signal });
  element.addEventListener('lostpointercapture', lift, { signal });
  element.addEventListener('contextmenu', (event) => event.preventDefault(), { signal });
  // A key that is held would tap thirty times a second, and may be held since it brought this button.
  element.addEventListener('keydown', (event) => event.repeat && event.preventDefault(), { signal });
  element.addEventListener(
    'click',
    (event) => {
      // A finger has been served already.
      if (event.detail === 0 && hit.press()) hit.release();
    },
    { signal },
  );
  return () => listening.abort();
}
