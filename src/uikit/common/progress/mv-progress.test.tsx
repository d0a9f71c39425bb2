/*
 * Renders the ring to static markup and reads two attributes back out of the string, so no DOM is
 * needed.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { MvProgress } from './mv-progress';

it.each([
  [25, '25%', '25 100'],
  [42.5, '43%', '42.5 100'],
  [150, '100%', '100 100'],
  [-5, '0%', undefined],
  [Number.NaN, '0%', undefined],
  [Number.POSITIVE_INFINITY, '0%', undefined],
])('of %f it says %s and fills as much', (percent, said, filled) => {
  const ring = renderToStaticMarkup(<MvProgress percent={percent} />);
  expect(ring).toContain(`aria-label="${said}"`);
  // At 0 the filled circle is left out altogether, so nothing matches and undefined is expected.
  expect(ring.match(/stroke-dasharray="(.*?)"/)?.[1]).toBe(filled);
});
