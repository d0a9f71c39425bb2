/*
 * Draws a black track first, then a soft glow over it, then coloured dashes and two end dots
 * clipped to the part still left. All angles run clockwise from the right, as the canvas counts
 * them, and share one radius that keeps the track within `half`.
 */
import { pink, ringColour, warmColour } from './combo-colours';
import type { ComboGeometry } from './combo-geometry';
import { fillSoftRing } from './soft-ring';

/**
 * From -54° over 288° to 234°, which leaves 72° open, centred on the top.
 */
const START = (-54 * Math.PI) / 180;
const SPAN = 0.8 * 2 * Math.PI;
const END = START + SPAN;

/**
 * The dashed ring that says how long the combo still waits. It is open at the top, where the count stands, and empties
 * clockwise. `left`: how much of it is there, from 0 to 1.
 */
export function paintComboRing(
  context: OffscreenCanvasRenderingContext2D,
  { half, unit }: ComboGeometry,
  left: number,
  glow: number,
): void {
  const [width, trackWidth, dash, gap] = [2 * unit, 4 * unit, 5 * unit, unit];
  const radius = half - trackWidth / 2;
  if (radius <= 0) return;
  // Rounding down leaves a remainder that `startOf` spreads over the gaps: with half 40 and unit 1
  // the arc is about 191 long, so 31 dashes sit 6.16 apart instead of 6.
  const count = Math.max(1, Math.floor((radius * SPAN) / (dash + gap)));
  const dashAngle = dash / radius;
  const startOf = (index: number) => START + (index * SPAN) / count;
  const dot = (angle: number, size: number, colour: string) => {
    context.fillStyle = colour;
    context.beginPath();
    context.arc(radius * Math.cos(angle), radius * Math.sin(angle), size / 2, 0, 2 * Math.PI);
    context.fill();
  };
  const arc = (from: number, to: number, lineWidth: number, colour: string) => {
    context.lineWidth = lineWidth;
    context.strokeStyle = colour;
    context.beginPath();
    context.arc(0, 0, radius, from, to);
    context.stroke();
  };

  context.lineCap = 'butt';
  arc(START, END, trackWidth, '#000');
  dot(START, trackWidth, '#000');
  dot(END, trackWidth, '#000');
  if (left <= 0) return;

  const lastEnd = startOf(count - 1) + dashAngle;
  // The angle by which an end dot sticks out beyond its dash; without it the clip would cut the
  // dots.
  const cap = Math.asin(Math.min(1, width / 2 / radius));
  const begin = START - cap;
  const end = lastEnd + cap;
  const head = begin + (end - begin) * (1 - left);
  const sigma = Math.min(24 * unit * glow, 10);
  // `fillSoftRing` divides by sigma, so zero must not get there.
  if (sigma > 0.1) {
    const from = Math.max(START, head);
    const tone = (alpha: number) => warmColour(left / 2, alpha * 0.45 * glow);
    fillSoftRing(context, { radius, width: 2.2 * width, sigma, from, to: Math.max(from, lastEnd) }, tone);
  }

  context.save();
  // A wedge from the middle, far wider than the ring: at `left` 0.25 its edge has gone three
  // quarters of the way.
  if (left < 1) {
    context.beginPath();
    context.moveTo(0, 0);
    context.arc(0, 0, 4 * half, head, end);
    context.clip();
  }
  for (let index = 0; index < count; index++) {
    const colour = glow > 0 ? ringColour(index / Math.max(count - 1, 1), glow) : pink;
    arc(startOf(index), startOf(index) + dashAngle, width, colour);
  }
  dot(START, width, ringColour(0, glow));
  dot(lastEnd, width, ringColour(1, glow));
  context.restore();
}
