// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvTile } from './mv-tile';
import { MvTileGroup } from './mv-tile-group';

/**
 * `Children.toArray` drops a `false` child but still counts its place, so the input's tile has the
 * same key with the phone row and without it.
 */
const group = (hasPhone: boolean) => (
  <MvTileGroup borderRadius={10} showDividers>
    {hasPhone && <MvTile title="phone" />}
    <MvTile title={<input />} />
  </MvTileGroup>
);

it('keeps a row as it is when another appears before it', () => {
  const draw = mountInTest(group(false));
  const field = document.querySelector('input');
  draw(group(true));
  expect(document.body.textContent).toBe('phone');
  // `toBe` compares identity: a row mounted anew would bring another input element and lose what
  // was typed.
  expect(document.querySelector('input')).toBe(field);
});
