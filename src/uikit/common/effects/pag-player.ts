/**
 * Plays an animation file in an element, once and from its beginning. On a phone that is the work of the host's own
 * player. In a browser, which can't read its files, this one plays the app's animations as they are drawn here, SVG
 * files that say how long they move, and stars for everything else. So every play comes to an end.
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
const USUAL_MS = 3000;

/** Answers how to stop; whoever stops it hears nothing more. */
export function playPag(view: HTMLElement, file: PagFile, events: PagPlayerEvents): () => void {
  let isStopped = false;
  let stop = () => {};
  void mvUIKitConfig()
    .hostAdapter.playPag(view, file, events)
    .then((stopOnHost) => {
      if (isStopped) stopOnHost?.();
      else stop = stopOnHost ?? drawPag(view, file, events);
    });
  return () => {
    isStopped = true;
    stop();
  };
}

function drawPag(view: HTMLElement, file: PagFile, { onEnd, onCancel }: PagPlayerEvents): () => void {
  const picture = new Image();
  picture.alt = '';
  let address: string | null = null;
  let isStopped = false;
  let cancelEnd = () => {};

  const start = (svg: string) => {
    if (isStopped) return;
    address = URL.createObjectURL(new Blob([svg], { type: 'image/svg+xml' }));
    picture.src = address;
    view.append(picture);
    cancelEnd = clock.after(Number(/data-ms="(\d+)"/.exec(svg)?.[1] ?? USUAL_MS), onEnd);
  };
  withTimeOut(readSvg(file), LONGEST_LOAD_MS).then(start, (error) => {
    if (isStopped) return;
    Log.w('[PagPlayer] The animation could not be played', error);
    onCancel();
  });

  return () => {
    isStopped = true;
    cancelEnd();
    picture.remove();
    if (address) URL.revokeObjectURL(address);
  };
}

async function readSvg(file: PagFile): Promise<string> {
  const { drawnAnimation, drawnStars } = await import('./drawn-animations');
  if (file.type === 'asset') return (await drawnAnimation(file.data)) ?? drawnStars();
  const text = file.type === 'bytes' ? new TextDecoder().decode(file.data) : await fetchText(file.data);
  return text.startsWith('<svg') ? text : drawnStars();
}

async function fetchText(address: string): Promise<string> {
  if (!address) throw new Error('No address');
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`Answered ${answer.status}`);
  return answer.text();
}
