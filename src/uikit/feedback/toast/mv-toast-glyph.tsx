/*
 * Draws a toast's sign as one stroked path. There is none for 'info', so the type of `paths` keeps
 * it out here and MvToastBox has to test for it first.
 */
import { mvSemanticColors, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { LineGlyph } from '@/uikit/paint/line-glyph';

const CIRCLE = 'M8 50a42 42 0 1 1 84 0 42 42 0 1 1-84 0';
const DOT = 'M48 72a2 2 0 1 1 4 0 2 2 0 1 1-4 0';
const paths = {
  success: `${CIRCLE}M28 52 43 66 72 35`,
  error: `${CIRCLE}M50 28V56${DOT}`,
  warning: `M50 14 90 84H10ZM50 36V58${DOT}`,
};

export function MvToastGlyph({ type }: { type: keyof typeof paths }) {
  const color = type === 'success' ? mvSemanticColors.success : mvStateLayers.onInverse;
  return (
    <span style={{ display: 'grid', flex: 'none', fontSize: 20, color }}>
      <LineGlyph path={paths[type]} strokeWidth={10} />
    </span>
  );
}
