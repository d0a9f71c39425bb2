import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';

const MS = 220;

/** Grows and shrinks with what it holds, a moment after it has changed. */
export function SmoothHeight({ children }: { readonly children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  const height = useRef<number | null>(null);
  // Whenever it is drawn: only then what it holds is another.
  useLayoutEffect(() => {
    const element = box.current as HTMLDivElement;
    const [before, after] = [height.current, element.offsetHeight];
    height.current = after;
    const duration = MvMotion.resolveDuration(MS);
    if (before === null || before === after || duration === 0) return;
    element.animate([{ height: `${before}px` }, { height: `${after}px` }], {
      duration,
      easing: 'cubic-bezier(0.215, 0.61, 0.355, 1)',
    });
  });
  return (
    <div ref={box} style={{ overflow: 'clip' }}>
      {children}
    </div>
  );
}
