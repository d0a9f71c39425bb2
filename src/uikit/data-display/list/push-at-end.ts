/** A finger, or the mouse, that moves less than this is only resting. */
const PUSH = 12;
const NEAR_END = 1;

/**
 * Tells when somebody scrolls on where a scroller has already ended, which raises no event of its own: with a finger, a
 * wheel or a key. Once for each push. Answers how to stop.
 */
export function hearPushAtEnd(scroller: HTMLElement, tell: () => void): () => void {
  const stop = new AbortController();
  const options = { signal: stop.signal, passive: true };
  const isAtEnd = () => scroller.scrollTop >= scroller.scrollHeight - scroller.clientHeight - NEAR_END;
  let from: number | null = null;
  const follow = (y: number) => {
    if (from === null || from - y < PUSH || !isAtEnd()) return;
    from = null;
    tell();
  };
  scroller.addEventListener('touchstart', ({ touches }) => (from = touches[0]?.clientY ?? null), options);
  scroller.addEventListener('touchmove', ({ touches }) => follow(touches[0]?.clientY ?? 0), options);
  scroller.addEventListener(
    'pointerdown',
    ({ pointerType, clientY }) => {
      if (pointerType === 'mouse') from = clientY;
    },
    options,
  );
  scroller.addEventListener(
    'pointermove',
    ({ pointerType, buttons, clientY }) => {
      if (pointerType === 'mouse' && buttons === 1) follow(clientY);
    },
    options,
  );
  scroller.addEventListener('wheel', ({ deltaY }) => void (deltaY > 0 && isAtEnd() && tell()), options);
  scroller.addEventListener(
    'keydown',
    ({ key }) => void (['ArrowDown', 'PageDown', 'End'].includes(key) && isAtEnd() && tell()),
    options,
  );
  return () => stop.abort();
}
