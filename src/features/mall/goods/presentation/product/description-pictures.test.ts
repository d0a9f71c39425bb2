// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { previewablePictures, widenPictures } from './description-pictures';

it('makes pictures as wide as the screen, keeps their shapes, and shows each once in the gallery', () => {
  screenMetrics.set({ width: 390 });
  const document = globalThis.document.createElement('template');
  document.innerHTML = `
    <p><img src="https://a/1.png" width="750" height="1200" style="width: 20px; border-width: 0"></p>
    <a href="https://shop.example"><img src="https://a/2.png"></a>
    <img src="https://a/1.png"><img src="data:image/png;base64,AA"><img>`;
  // A template's content is a DocumentFragment, which is what widenPictures takes.
  const { content } = document;
  widenPictures(content, 'p');
  const [first, linked, again, inline] = content.querySelectorAll('img');
  expect(first?.style.width).toBe('');
  expect([first?.getAttribute('width'), first?.getAttribute('height')]).toEqual(['750', '1200']);
  // The link takes the focus, so its picture isn't made a button.
  expect(linked?.tabIndex).not.toBe(0);
  // Both show 1.png, but the tags end in their positions, 0 and 2, so each can be told apart.
  expect(again?.dataset.flight).not.toBe(first?.dataset.flight);
  // A data: URL fails the web pattern, so it gets no source and stays out of the gallery below.
  expect(inline?.dataset.source).toBeUndefined();
  expect(previewablePictures(content).map(({ url }) => url)).toEqual(['https://a/1.png', 'https://a/2.png']);
});
