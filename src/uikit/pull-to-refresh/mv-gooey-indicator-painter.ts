/** A ring of eight soft blobs with a bright spot that travels round. */
import {
  alphaOf,
  clamp01,
  type RefreshIndicatorPainter,
  smoothstep,
  tint,
} from './refresh-indicator-painter';

const BLOBS = 8;
/** From this intensity on a blob has a solid core. */
const CORE = 0.52;

/**
 * Each blob is a radial gradient, and the brighter ones get a solid disc on top. The origin is
 * moved to the middle so that the ring grows from there as it is revealed; `save` and `restore`
 * keep this from the caller's canvas.
 */
export const MvGooeyIndicatorPainter: RefreshIndicatorPainter = {
  paint(canvas, size, { rotation, progress, appearance }) {
    const turn = clamp01(rotation);
    const shown = appearance.revealCurve(clamp01(progress));
    const middle = size / 2;
    const scale = 0.82 + 0.18 * shown;
    canvas.save();
    canvas.translate(middle, middle);
    canvas.scale(scale, scale);
    for (let blob = 0; blob < BLOBS; blob++) {
      const angle = (blob * 2 * Math.PI) / BLOBS + 2 * Math.PI * turn;
      const [x, y] = [0.33 * size * Math.cos(angle), 0.33 * size * Math.sin(angle)];
      // Adding 1 keeps the remainder from going negative. At turn 0, blob 0 gets 1, blob 7 gets
      // 0.875 and blob 1 only 0.125 before smoothing, so the light trails behind the brightest
      // blob. The ring turns as well, so the bright spot goes round twice a cycle.
      const intensity = smoothstep(1 - ((turn - blob / BLOBS + 1) % 1));
      const brightness = (0.94 * intensity + 0.06) * shown;
      const radius = 0.1 * size * (0.48 * intensity + 0.86) * (0.28 * shown + 0.72);

      const halo = canvas.createRadialGradient(x, y, 0, x, y, 0.8 * radius);
      halo.addColorStop(0, tint(appearance, alphaOf(255 * brightness)));
      halo.addColorStop(0.42, tint(appearance, alphaOf(175 * brightness)));
      halo.addColorStop(1, tint(appearance, 0));
      fillCircle(canvas, x, y, 0.8 * radius, halo);

      if (intensity <= CORE) continue;
      // Stretches the intensities above the threshold to 0 to 1: 0.76 becomes 0.5.
      const core = appearance.coreCurve(clamp01((intensity - CORE) / (1 - CORE)));
      fillCircle(canvas, x, y, radius * (0.24 * core + 0.38), tint(appearance, alphaOf(255 * brightness)));
    }
    canvas.restore();
  },
};

function fillCircle(
  canvas: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  fill: string | CanvasGradient,
): void {
  canvas.beginPath();
  canvas.arc(x, y, radius, 0, 2 * Math.PI);
  canvas.fillStyle = fill;
  canvas.fill();
}
