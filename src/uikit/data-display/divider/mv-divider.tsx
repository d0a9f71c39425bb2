import { mvColor } from '@/uikit/foundation/theme/mv-theme';

export interface MvDividerProps {
  readonly axis?: 'horizontal' | 'vertical';
  readonly thickness: number;
  /** How much room it takes across the line, which lies in the middle of it. */
  readonly space?: number;
  /** Room before the line, and after it. */
  readonly indent?: number;
  readonly endIndent?: number;
  readonly color?: string;
}

export function MvDivider({
  axis = 'horizontal',
  thickness,
  space = 16,
  indent = 0,
  endIndent = 0,
  color = mvColor.divider,
}: MvDividerProps) {
  const isVertical = axis === 'vertical';
  const line = { flex: 'auto', background: color };
  return (
    <div
      style={{
        display: 'flex',
        flexDirection: isVertical ? 'column' : 'row',
        flex: 'none',
        alignItems: 'center',
        [isVertical ? 'width' : 'height']: space,
        [isVertical ? 'paddingBlock' : 'paddingInline']: `${indent}px ${endIndent}px`,
      }}
    >
      <div style={isVertical ? { ...line, width: thickness } : { ...line, height: thickness }} />
    </div>
  );
}
