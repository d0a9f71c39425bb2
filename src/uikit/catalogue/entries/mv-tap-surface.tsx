import { useState } from 'react';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvTapSurface',
  sections: () => [{ title: 'gestures', cases: { 'one inside another': <Nested /> } }],
};

const box = { padding: 16, background: 'var(--mv-color-fill)' };

/** Tap and hold the boxes: each gesture is told by the innermost that asks for it. */
function Nested() {
  const [told, tell] = useState('–');
  return (
    <MvTapSurface
      // A button can't hold others.
      role="group"
      style={box}
      borderRadius={12}
      onTap={() => tell('outer tap')}
      onLongPress={() => tell('outer long press')}
    >
      <MvTypography text={told} />
      <MvTapSurface style={box} onTap={() => tell('inner tap')}>
        <MvTypography text="tap" />
      </MvTapSurface>
      <MvTapSurface style={box} disabled onTap={() => tell('never')}>
        <MvTypography text="disabled" tone="disabled" />
      </MvTapSurface>
    </MvTapSurface>
  );
}
