import { AnimatedValue } from '@/core/motion/animated-value';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';
import type { MvPullToRefreshController, PullState } from './mv-pull-to-refresh-controller';
import type { MvRefreshIndicatorAppearance, RefreshIndicatorPainter } from './refresh-indicator-painter';

const TURN_MS = 1000;
/** In these it keeps the turn that it has reached; in the rest it stands as it was made. */
const turned: readonly PullState[] = ['dragging', 'armed', 'settling', 'loading', 'complete'];
const whole: readonly PullState[] = ['loading', 'complete'];

/** Draws a pull's indicator for as long as there is one, and turns it unless the user wants no motion. */
export function paintRefreshIndicator(
  element: HTMLCanvasElement,
  controller: MvPullToRefreshController,
  painter: RefreshIndicatorPainter,
  appearance: MvRefreshIndicatorAppearance,
): () => void {
  const canvas = element.getContext('2d');
  const rotation = new AnimatedValue(0);
  const size = element.clientWidth;
  element.width = size * devicePixelRatio;
  element.height = size * devicePixelRatio;

  const paint = () => {
    if (!canvas) return;
    const { state, value } = controller;
    canvas.setTransform(devicePixelRatio, 0, 0, devicePixelRatio, 0, 0);
    canvas.clearRect(0, 0, size, size);
    painter.paint(canvas, size, {
      rotation: turned.includes(state) ? rotation.value : 0,
      progress: whole.includes(state) ? 1 : value.value,
      appearance,
    });
  };

  const turn = async () => {
    const ms = MvMotion.resolveDuration(TURN_MS);
    while (ms > 0 && turned.includes(controller.state) && (await rotation.animateTo(1, ms))) rotation.set(0);
  };
  const follow = (state: PullState) => {
    if (!turned.includes(state)) rotation.set(0);
    else if (!rotation.isMoving) void turn();
  };
  paint();
  follow(controller.state);
  const stops = [
    // While it turns, it is painted once in every frame already.
    controller.value.listen(() => rotation.isMoving || paint()),
    rotation.listen(paint),
    controller.listen(follow),
  ];
  return () => {
    for (const stop of stops) stop();
    rotation.stop();
  };
}
