import { answerCalls } from '@/core/async/worker-calls';
import { AlphaVideoCanvas } from './alpha-video-canvas';

/** For the film of this id: where it is to be painted, then its frames, and at last that it is over. */
export type AlphaVideoCall =
  | { readonly id: number; readonly canvas: OffscreenCanvas }
  | { readonly id: number; readonly frame: VideoFrame | ImageBitmap }
  | { readonly id: number; readonly isOver: true };

const films = new Map<number, AlphaVideoCanvas>();

answerCalls<AlphaVideoCall>(async (call) => {
  const film = films.get(call.id);
  if ('canvas' in call) films.set(call.id, new AlphaVideoCanvas(call.canvas));
  else if ('frame' in call) await (film ? film.draw(call.frame) : call.frame.close());
  else {
    film?.dispose();
    films.delete(call.id);
  }
});
