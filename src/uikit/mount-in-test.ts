import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';

/** Draws a control into the page of a test. Answers how to draw it anew, with other properties. */
export function mountInTest(view: ReactNode): (view: ReactNode) => void {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  const draw = (next: ReactNode) => act(() => root.render(next));
  draw(view);
  return draw;
}
