/*
 * Checks how a button's look resolves to CSS, one table row per rule. Each row gives a name, the
 * look passed in and the part of the result that matters; most rows show which of two competing
 * values wins.
 */
import { expect, it } from 'vitest';
import { type MvButtonLook, resolveMvButtonStyle } from './mv-button-style';

const BRAND = 'var(--mv-gradient-brand)';
const DISABLED = 'var(--mv-sem-text-disabled)';
const OWN = 'linear-gradient(red, blue)';

// Rows leave out `variant` and `size` where the defaults will do, so '10px 81px' is the padding of
// a medium button. No shadow is expected in the first row because `primary` has no border colour.
it.each<[string, MvButtonLook, object]>([
  ['wears the brand', {}, { background: BRAND, color: 'var(--mv-color-on-primary)', boxShadow: undefined }],
  [
    'takes a gradient of its own',
    { gradient: OWN },
    { background: OWN, color: 'var(--mv-color-on-primary)' },
  ],
  ['takes it as primary only', { variant: 'gray', gradient: OWN }, { background: 'var(--mv-sem-bg-subtle)' }],
  ['loses it when disabled', { gradient: OWN, disabled: true }, { background: 'var(--mv-sem-bg-disabled)' }],
  [
    'keeps its own fill when disabled',
    { disabled: true, backgroundColor: 'red' },
    { background: 'red', color: DISABLED },
  ],
  [
    "prefers the button's fill",
    { backgroundColor: 'red', style: { backgroundColor: 'blue' } },
    { background: 'red' },
  ],
  [
    'draws a border for its colour alone',
    { variant: 'secondary', style: { borderColor: 'red' } },
    { boxShadow: 'inset 0 0 0 1px red' },
  ],
  ['has room on all sides', {}, { padding: '10px 81px' }],
  ['has none at the sides of a given width', { width: 100 }, { padding: '10px 0' }],
  ['has none in a given box', { width: 100, height: 40 }, { padding: 0 }],
  ['has what the caller says', { width: 100, height: 40, style: { padding: 4 } }, { padding: 4 }],
  ['fills its parent', { width: Number.POSITIVE_INFINITY }, { width: '100%' }],
  ['prefers the preset corners', { radius: 'radius8', style: { radius: 2 } }, { borderRadius: 8 }],
])('%s', (_, look, style) => {
  // Matches a part of the result, so a row says nothing about properties it doesn't list.
  expect(resolveMvButtonStyle(look)).toMatchObject(style);
});
