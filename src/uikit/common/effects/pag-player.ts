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

/**
 * Plays an animation file in an element, once and from its beginning: the work of the host's own player. Answers how to
 * stop; whoever stops it hears nothing more.
 */
export function playPag(view: HTMLElement, file: PagFile, events: PagPlayerEvents): () => void {
  let isStopped = false;
  let stop = () => {};
  const unlessStopped = (tell: () => void) => () => {
    if (!isStopped) tell();
  };
  const heard = { onEnd: unlessStopped(events.onEnd), onCancel: unlessStopped(events.onCancel) };
  void mvUIKitConfig()
    .hostAdapter.playPag(view, file, heard)
    .then((stopOnHost) => {
      if (isStopped) stopOnHost?.();
      else if (stopOnHost) stop = stopOnHost;
      else {
        Log.w('[PagPlayer] Nobody here plays animations');
        events.onCancel();
      }
    });
  return () => {
    isStopped = true;
    stop();
  };
}
