/**
 * Plays an animation file in an element, once and from its beginning. On a phone that is the work of the host's own
 * player. A browser can't read its files: there the app's animations play as pictures that move, which leave the page's
 * main thread alone, and stars stand in for everything else. Every play comes to an end.
 */
import { clock } from '@/core/async/clock';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { mvUIKitConfig } from '@/uikit/foundation/config/mv-uikit-config';

export type PagFile =
  | { readonly type: 'asset'; readonly data: string }
  | { readonly type: 'network'; readonly data: string }
  | { readonly type: 'bytes'; readonly data: Uint8Array };

export interface PagPlayerEvents {
  /** The animation reached its end. */
  readonly onEnd: () => void;
  /** It could not be played. */
  readonly onCancel: () => void;
}

const LONGEST_LOAD_MS = 10_000;

/** Answers how to stop; whoever stops it hears nothing more. */
export function playPag(view: HTMLElement, file: PagFile, events: PagPlayerEvents): () => void {
  let isStopped = false;
  let stop = () => {};
  void mvUIKitConfig()
    .hostAdapter.playPag(view, file, events)
    .then((stopOnHost) => {
      if (isStopped) stopOnHost?.();
      else stop = stopOnHost ?? playFilm(view, file, events);
    });
  return () => {
    isStopped = true;
    stop();
  };
}

function playFilm(view: HTMLElement, file: PagFile, { onEnd, onCancel }: PagPlayerEvents): () => void {
  const picture = new Image();
  picture.alt = '';
  let isOver = false;
  let cancelEnd = () => {};

  const stop = () => {
    isOver = true;
    cancelEnd();
    picture.remove();
    URL.revokeObjectURL(picture.src);
    picture.removeAttribute('src');
  };
  const load = async () => {
    const film = await fetchFile(await filmOf(file));
    if (isOver) return 0;
    // From an address of its own it begins with its first frame, however often it has played.
    picture.src = URL.createObjectURL(new Blob([film], { type: 'image/avif' }));
    await picture.decode();
    return lengthOf(film);
  };
  withTimeOut(load(), LONGEST_LOAD_MS).then(
    (ms) => {
      if (isOver) return;
      view.append(picture);
      cancelEnd = clock.after(ms, () => {
        stop();
        onEnd();
      });
    },
    (error) => {
      if (isOver) return;
      stop();
      Log.w('[PagPlayer] The animation could not be played', error);
      onCancel();
    },
  );
  return stop;
}

async function filmOf(file: PagFile): Promise<string> {
  const { ownPagFilm } = await import('./own-pag-films');
  if (file.type === 'asset') return ownPagFilm(file.data);
  if (file.type === 'network') await fetchFile(file.data);
  return ownPagFilm();
}

async function fetchFile(address: string): Promise<ArrayBuffer> {
  if (!address) throw new Error('No address');
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`Answered ${answer.status}`);
  return answer.arrayBuffer();
}

/** In milliseconds, from the head of the film's first track. */
function lengthOf(film: ArrayBuffer): number {
  const head = new TextDecoder('latin1').decode(film.slice(0, 4096)).indexOf('mdhd');
  const view = new DataView(film, head);
  return (1000 * view.getUint32(20)) / view.getUint32(16);
}
