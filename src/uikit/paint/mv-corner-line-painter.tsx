export interface MvCornerLinePainterProps {
  readonly color: string;
  readonly strokeWidth: number;
  /** How far the marks reach from their corners. */
  readonly lineLength: number;
  /** Of their bends; without one it is as wide as the stroke. */
  readonly radius: number;
}

/** Marks the four corners of the box that it fills, as a viewfinder does. Half of the stroke lies outside. */
export function MvCornerLinePainter({ color, strokeWidth, lineLength, radius }: MvCornerLinePainterProps) {
  const bend = radius > 0 ? radius : strokeWidth;
  const mark = `M${lineLength} 0L${bend} 0Q0 0 0 ${bend}L0 ${lineLength}`;
  return (
    <svg
      aria-hidden="true"
      width="100%"
      height="100%"
      style={{ display: 'block', overflow: 'visible' }}
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
    >
      {[1, -1].flatMap((x) =>
        [1, -1].map((y) => (
          <svg
            aria-hidden="true"
            key={`${x} ${y}`}
            x={x > 0 ? 0 : '100%'}
            y={y > 0 ? 0 : '100%'}
            overflow="visible"
          >
            <path d={mark} transform={`scale(${x} ${y})`} />
          </svg>
        )),
      )}
    </svg>
  );
}
