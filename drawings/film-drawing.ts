import { filmPage } from '../service/clips/film-page';
import { type Drawing, svgOf } from './drawing';

const framesPerSecond = 25;

/** Writes a drawing that moves by itself as a transparent film. */
export async function filmDrawing(drawing: Drawing, file: string): Promise<void> {
  const { width, height, seconds = 0 } = drawing;
  await filmPage({
    ...{ file, width, height, seconds, framesPerSecond },
    scale: 1.5,
    isTransparent: true,
    // The edges of what is transparent show every fault.
    coarseness: 23,
    show: (page, frame) =>
      page.locator('body').evaluate(
        (body, { svg, time }) => {
          if (!body.firstElementChild) body.innerHTML = svg;
          const picture = body.querySelector('svg');
          picture?.pauseAnimations();
          picture?.setCurrentTime(time);
        },
        { svg: svgOf(drawing), time: frame / framesPerSecond },
      ),
  });
}
