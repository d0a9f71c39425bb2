import { type ReactNode, startTransition, useEffect, useState } from 'react';

/** Draws what is inside a moment after what is around it, which can then move at once however much it holds. */
export function Late({ children }: { children: ReactNode }) {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => startTransition(() => setDrawn(true)), []);
  return isDrawn && children;
}
