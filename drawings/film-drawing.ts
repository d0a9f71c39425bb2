import { filmPage } from '../service/clips/film-page';
import { type Drawing, svgOf } from './drawing';

const framesPerSecond = 25;

/**
 * The picture's colours, and how opaque it is. Where nothing is to be seen, colours go on as they are beside it: the
 * coding smears them over the edges, and black would show there. A glow keeps its own, however faint it is.
 */
const COLOURS_AND_OPACITY = [
  '[0:v]format=rgba,split=3[near][seen][whole]',
  '[near]format=gbrapf32le,premultiply=inplace=1,gblur=sigma=6,unpremultiply=inplace=1,format=rgb24[ground]',
  '[seen]lutrgb=a=clip(8*val\\,0\\,255)[picture]',
  '[ground][picture]overlay=format=gbrp,scale=out_color_matrix=bt709:out_range=pc,format=yuv420p[colours]',
  '[whole]alphaextract,format=gray[opacity]',
].join(';');

/**
 * Writes a drawing that moves by itself as a transparent film: an animated AVIF. It is as small as a video, and plays as
 * a picture; while a second video plays, Chromium draws a page only 30 times a second.
 */
export async function filmDrawing(drawing: Drawing, file: string): Promise<void> {
  const { width, height, seconds = 0 } = drawing;
  const coding = '-c:v libaom-av1 -crf 34 -b:v 0 -cpu-used 6 -row-mt 1 -colorspace bt709 -color_range pc';
  await filmPage({
    ...{ width, height, seconds, framesPerSecond },
    scale: 1.5,
    isTransparent: true,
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
    making: [
      ...['-filter_complex', COLOURS_AND_OPACITY, '-map', '[colours]', '-map', '[opacity]'],
      ...[...coding.split(' '), '-fflags', '+bitexact', file],
    ],
  });
}
