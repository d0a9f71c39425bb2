import { fileURLToPath } from 'node:url';
import { type Film, filmPage } from './film-page';

export const width = 360;
export const height = 640;

/** A scene at a moment from 0 to 1, drawn for `width` × `height`. */
export type Scene = (moment: number) => string;

export interface Clip extends Omit<Film, 'file' | 'width' | 'height' | 'show'> {
  readonly name: string;
  readonly scene: Scene;
  readonly sound: string;
}

/** Writes a clip beside this file. It needs Chromium and ffmpeg. */
export async function recordClip({ name, scene, ...film }: Clip): Promise<void> {
  await filmPage({
    ...film,
    file: fileURLToPath(new URL(`./${name}.mp4`, import.meta.url)),
    width,
    height,
    show: (page, frame) =>
      page.locator('body').evaluate(
        (body, picture) => {
          body.innerHTML = picture;
        },
        scene(frame / (film.seconds * film.framesPerSecond)),
      ),
  });
}
