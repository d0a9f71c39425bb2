/** A comet that turns once a cycle: a thickening arc with a tail of sparks and dust. */
import {
  alphaOf,
  clamp01,
  type RefreshIndicatorPainter,
  smoothstep,
  tint,
} from './refresh-indicator-painter';

/**
 * The arc covers 243 degrees. Positions along it run from 0 at the end of the tail to 1 at the
 * head, and are multiplied by this to get an angle.
 */
const SWEEP = 1.35 * Math.PI;
const SEGMENTS = 64;
/** The thinnest end of the tail isn't drawn. */
const FIRST_DRAWN = 0.11;

interface Comet {
  /** The edge of the square, the radius of the arc in it and the angle at which the tail begins. */
  readonly size: number;
  readonly radius: number;
  readonly start: number;
  readonly alpha: number;
  /** Radians turned. */
  readonly turned: number;
  /** Scatters: the same number for the same place and rotation. */
  readonly hash: (place: number) => number;
  readonly dot: (dot: Dot) => void;
}

interface Dot {
  /** Its angle, how far out from the middle it lies, and how far onwards from there, across and down. */
  readonly angle: number;
  readonly out: number;
  readonly on: readonly [x: number, y: number];
  readonly alpha: number;
  readonly radius: number;
}

/**
 * Draws the arc in short strokes first, then coarse sparks, fine sparks and dust over it. All
 * share one `Comet`, whose numbers come from the size, rotation and progress alone, so nothing is
 * remembered between frames.
 */
export const MvArcRefreshIndicatorPainter: RefreshIndicatorPainter = {
  paint(canvas, size, { rotation, progress, appearance }) {
    const turn = clamp01(rotation);
    const alpha = alphaOf(255 * appearance.revealCurve(clamp01(progress)));
    if (alpha <= 0) return;
    const radius = 0.36 * size;
    const middle = size / 2;
    // Canvas angles start at the right and grow clockwise, so a quarter turn is taken off to let
    // the tail begin at the top when the rotation is 0.
    const start = 2 * Math.PI * turn - Math.PI / 2;

    for (let segment = 0; segment < SEGMENTS; segment++) {
      const end = (segment + 1) / SEGMENTS;
      if (end <= FIRST_DRAWN) continue;
      // Segments 0 to 6 end before 0.11 and are skipped. Segment 7 runs from 0.109 to 0.125 and is
      // cut to begin at exactly 0.11, which is how `isAnEnd` recognises it.
      const begin = Math.max(FIRST_DRAWN, segment / SEGMENTS);
      const along = (begin + end) / 2;
      const grown = appearance.growthCurve(along);
      const fade = tailFade(along);
      const opacity = alphaOf(alpha * (0.55 * grown + 0.45) * fade);
      // Where growth and fade are both 1, the stroke is 0.15 of the square. Half of that beyond
      // the radius of 0.36 reaches 0.435, which stays inside the edge at 0.5.
      const width = 0.15 * size * (0.72 + 0.28 * grown) * (0.5 * fade + 0.5);
      if (opacity <= 0 || width <= 0) continue;
      const isAnEnd = begin === FIRST_DRAWN || segment === SEGMENTS - 1;
      canvas.beginPath();
      canvas.arc(middle, middle, radius, start + begin * SWEEP, start + end * SWEEP);
      // Inner segments get flat ends, since round caps of half-transparent strokes would overlap
      // at each joint and show as darker spots.
      canvas.lineCap = isAnEnd ? 'round' : 'butt';
      canvas.lineWidth = width;
      canvas.strokeStyle = tint(appearance, opacity);
      canvas.stroke();
    }

    const comet: Comet = {
      size,
      radius,
      start,
      alpha,
      turned: 2 * Math.PI * turn,
      // Gives a number from 0 up to 1. Callers add their own offset to the index, such as `i + 19`
      // or `i + 91`, to get unrelated numbers for one dot. The rotation is mixed in, so the
      // scatter changes as the comet turns.
      hash: (place) => fraction(Math.sin(place * 12.9898 + turn * 43.381) * 43758.5453),
      dot({ angle, out, on: [onX, onY], alpha: opacity, radius: dotRadius }) {
        const shown = alphaOf(opacity);
        if (shown <= 0 || dotRadius <= 0) return;
        // `out` goes along the radius and `on` along the tangent, which is (-sin, cos). With equal
        // parts in `on` the dot moves straight along the tangent; unequal ones bend it off.
        const x = middle + out * Math.cos(angle) - onX * Math.sin(angle);
        const y = middle + out * Math.sin(angle) + onY * Math.cos(angle);
        canvas.beginPath();
        canvas.arc(x, y, dotRadius, 0, 2 * Math.PI);
        canvas.fillStyle = tint(appearance, shown);
        canvas.fill();
      },
    };
    paintSparks(comet, coarseSparks);
    paintSparks(comet, fineSparks);
    paintDust(comet);
  },
};

interface Sparks {
  readonly count: number;
  /** Where a spark is along the arc, or null for one that isn't drawn. */
  readonly along: (index: number, order: number, hash: Comet['hash']) => number | null;
  readonly jitter: number;
  readonly spread: number;
  readonly sway: number;
  readonly brightness: number;
  /** In parts of the square. */
  readonly radius: (fade: number, chance: number, rest: number) => number;
}

const coarseSparks: Sparks = {
  count: 40,
  along(index, order, hash) {
    // The jitter is at most 0.064 either way, so the last sparks can come to almost 0.624; what
    // lies beyond 0.62 is left out.
    const along = clamp01(0.56 * order + (hash(index) - 0.5) * 0.128);
    return along > 0.62 ? null : along;
  },
  jitter: 0.24,
  spread: 0.071,
  sway: 0.036,
  brightness: 0.88 * 0.82,
  radius: (fade, chance, rest) => (0.012 * fade * (0.65 * chance + 0.35) + 0.007) * (0.5 * rest + 0.5),
};

const fineSparks: Sparks = {
  count: 26,
  // The square root pushes the scatter towards the head: a hash of 0.25 already counts as 0.5. The
  // sum stays below 0.26 + 0.28 + 0.04 = 0.58, so no cut is needed here.
  along: (index, order, hash) =>
    clamp01(0.26 * order + Math.sqrt(hash(index + 50)) * 0.28 + (hash(index + 71) - 0.5) * 0.08),
  jitter: 0.32,
  spread: 0.082,
  sway: 0.041,
  brightness: 0.95 * 0.75,
  radius: (fade, chance, rest) => 0.55 * (0.0075 * fade * chance + 0.0038) * (0.55 * rest + 0.45),
};

function paintSparks({ size, radius, start, alpha, turned, hash, dot }: Comet, sparks: Sparks): void {
  for (let i = 0; i < sparks.count; i++) {
    const order = i / (sparks.count - 1);
    const along = sparks.along(i, order, hash);
    const fade = along === null ? 0 : tailFade(along);
    if (along === null || fade < 0.02) continue;
    const reach = size * sparks.spread;
    // Falls from 1 for the first spark to 0 for the last, so sparks get dimmer and smaller from
    // the tail onwards, and the last has no alpha left.
    const rest = Math.sqrt(1 - order);
    const on = (hash(i + 19) - 0.5) * 2 * 0.98 * reach + Math.sin(2 * turned + 0.73 * i) * size * sparks.sway;
    // Swings between -0.1 and 1, so a spark's alpha may dip below 0 before `alphaOf` takes it.
    const flicker = 0.55 * Math.sin(4 * turned + 1.31 * i + 2.1 * hash(i + 3)) + 0.45;
    // The second term of `out` lies between about -0.23 and 0.51 of the reach, so the sparks lean
    // outwards from the arc.
    dot({
      angle: start + along * SWEEP + (hash(i + 91) - 0.5) * sparks.jitter,
      out: radius + (hash(i + 3) - 0.5) * 2 * reach + (1.35 * hash(i + 37) - 0.42) * reach * 0.55,
      on: [on, on],
      alpha: alpha * fade * sparks.brightness * rest * flicker,
      radius: size * sparks.radius(fade, hash(i + 19), rest),
    });
  }
}

function paintDust({ size, radius, start, alpha, turned, hash, dot }: Comet): void {
  for (let i = 0; i < 18; i++) {
    const [near, far, chance] = [hash(i + 120), hash(i + 140), hash(i + 3)];
    // Stays below 0.48 and thus in the part where the tail is still fading: dust never gets to the
    // head.
    const along = clamp01(0.36 * near + 0.12 * far);
    const fade = tailFade(along);
    if (fade < 0.04) continue;
    const reach = size * 0.11;
    const on = (hash(i + 19) - 0.5) * 2 * size * 0.1155;
    const flicker = 0.65 * Math.sin(5 * turned + 1.9 * i + 3 * chance) + 0.35;
    dot({
      angle: start + along * SWEEP + (hash(i + 160) - 0.5) * 0.55,
      out: radius + (chance - 0.5) * 2 * reach + (1.5 * hash(i + 37) - 0.4) * reach * 0.62,
      on: [
        on + 0.048 * size * Math.sin(2.3 * turned + 0.61 * i),
        on + 0.038 * size * Math.cos(1.7 * turned + 0.89 * i),
      ],
      alpha: alpha * fade * flicker * 0.42 * Math.sqrt(1 - along),
      radius: size * (0.005 * fade * far + 0.0028) * (0.45 * near + 0.55),
    });
  }
}

/** Faint at the end of the tail. */
function tailFade(along: number): number {
  // Half of the fade is reached at 0.26, and from 0.52 on the arc has its full strength.
  return smoothstep(along / 0.52);
}

function fraction(value: number): number {
  // Rounding down keeps the result positive for negative values too: -0.25 gives 0.75, where a
  // remainder would give -0.25.
  return value - Math.floor(value);
}
