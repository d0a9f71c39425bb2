import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

/** Whether a text that is cut off after some lines has more to say. Looks while it is cut, and again in another width. */
export function useOverflowing(
  isCut: boolean,
): readonly [ref: RefObject<HTMLDivElement | null>, hasMore: boolean] {
  const text = useRef<HTMLDivElement>(null);
  const [hasMore, setHasMore] = useState(false);
  useLayoutEffect(() => {
    const box = text.current;
    if (!isCut || !box) return;
    const sizes = new ResizeObserver(() =>
      setHasMore(box.scrollHeight > box.clientHeight + 1 || box.scrollWidth > box.clientWidth + 1),
    );
    sizes.observe(box);
    return () => sizes.disconnect();
  }, [isCut]);
  return [text, hasMore];
}
