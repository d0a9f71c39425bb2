/*
 * Checks which image paths the built-in resolver puts behind the base URL and which it only trims.
 */
import { afterEach, expect, it } from 'vitest';
import { configureMvUIKit, mvUIKitConfig, resolveImageUrl } from './mv-uikit-config';

/**
 * `configureMvUIKit` replaces the config object and never changes it in place, so this one still
 * holds the starting values when they are put back after each test.
 */
const initial = mvUIKitConfig();
afterEach(() => configureMvUIKit(initial));

it.each([
  [' /a/b.png ', 'https://cdn/static/a/b.png'],
  ['a/b.png', 'https://cdn/static/a/b.png'],
  ['file:///c.png', 'file:///c.png'],
  ['//host/c.png', '//host/c.png'],
  ['100%.png', 'https://cdn/static/100%.png'],
  // Somebody named it so; a browser finds it.
  ['https://shop/50%off.png', 'https://shop/50%off.png'],
  ['  ', ''],
])('resolves %j against the base to %j', (path, url) => {
  configureMvUIKit({ imageBaseUrl: 'https://cdn/static/' });
  expect(resolveImageUrl(path)).toBe(url);
});

it('only trims without a base, and where the caller says so', () => {
  expect(resolveImageUrl(' /a.png ')).toBe('/a.png');
  configureMvUIKit({ imageBaseUrl: 'https://cdn/' });
  expect(resolveImageUrl(' a.png ', false)).toBe('a.png');
});
