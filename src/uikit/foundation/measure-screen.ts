import { screenMetrics } from './screen-metrics';

/**
 * Keeps the screen metrics true to the page. `safeArea` fills the frame and is padded by the safe insets, so its
 * content box changes with either of them. Returns how to stop.
 */
export function measureScreen(safeArea: HTMLElement): () => void {
  const measureFrame = () => {
    const inset = getComputedStyle(safeArea);
    screenMetrics.set({
      width: safeArea.offsetWidth,
      height: safeArea.offsetHeight,
      safeTop: Number.parseFloat(inset.paddingTop),
      safeRight: Number.parseFloat(inset.paddingRight),
      safeBottom: Number.parseFloat(inset.paddingBottom),
      safeLeft: Number.parseFloat(inset.paddingLeft),
    });
  };
  const resized = new ResizeObserver(measureFrame);
  resized.observe(safeArea);
  measureFrame();

  const stop = new AbortController();
  const { signal } = stop;
  const motion = matchMedia('(prefers-reduced-motion: reduce)');
  const readMotion = () => screenMetrics.set({ reducedMotion: motion.matches });
  motion.addEventListener('change', readMotion, { signal });
  readMotion();

  const visible = window.visualViewport;
  const readKeyboard = () => {
    // A page that the user has zoomed into shows a smaller part of itself too.
    if (!visible || visible.scale > 1.01) return;
    const covered = window.innerHeight - visible.height - visible.offsetTop;
    screenMetrics.set({ keyboardInset: Math.max(0, Math.round(covered)) });
  };
  visible?.addEventListener('resize', readKeyboard, { signal });
  visible?.addEventListener('scroll', readKeyboard, { signal });

  return () => {
    resized.disconnect();
    stop.abort();
  };
}
