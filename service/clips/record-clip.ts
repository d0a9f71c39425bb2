import { fileURLToPath } from 'node:url';
import { filmPage } from './film-page';

export const width = 360;
export const height = 640;

/** A scene at a moment from 0 to 1, drawn for `width` × `height`. */
export type Scene = (moment: number) => string;

export interface Clip {
  readonly name: string;
  readonly scene: Scene;
  readonly seconds: number;
  readonly framesPerSecond: number;
  /** What ffmpeg makes the sound of. */
  readonly sound: string;
  /** Twice as wide: the picture over black, and beside it how opaque it is, from black to white. */
  readonly isTransparent?: boolean;
  /** How many times more pixels each way. */
  readonly scale?: number;
  /** Of the coding: lower is finer and larger. */
  readonly coarseness?: number;
}

const SIDE_BY_SIDE =
  '[0:v]format=rgba,split[one][other];[one]premultiply=inplace=1,format=rgb24[picture];[other]alphaextract,format=rgb24[opacity];[picture][opacity]hstack,scale=out_color_matrix=bt709:out_range=tv';

/** Writes a clip beside this file. It needs Chromium and ffmpeg. */
export async function recordClip({
  name,
  scene,
  seconds,
  framesPerSecond,
  sound,
  isTransparent = false,
  scale = 1,
  coarseness = 27,
}: Clip): Promise<void> {
  const target = fileURLToPath(new URL(`./${name}.mp4`, import.meta.url));
  const joining = isTransparent ? ['-filter_complex', SIDE_BY_SIDE, '-colorspace', 'bt709'] : [];
  const coding = `-c:v libx264 -preset veryslow -crf ${coarseness} -pix_fmt yuv420p -c:a aac -b:a 48k -movflags +faststart`;
  await filmPage({
    ...{ width, height, scale, seconds, framesPerSecond, isTransparent },
    show: (page, frame) =>
      page.locator('body').evaluate(
        (body, picture) => {
          body.innerHTML = picture;
        },
        scene(frame / (seconds * framesPerSecond)),
      ),
    making: ['-f', 'lavfi', '-i', sound, ...joining, ...coding.split(' '), target],
  });
}
