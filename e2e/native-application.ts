/**
 * A native application in small, for a test and for whoever writes a real one. All that it knows of the page are the texts
 * that `src/host/native-transport.ts` describes, and its pictures lie beneath the page. What else a phone does (keep
 * secrets, play a stream, pay in another app) it leaves to the `StandIn`, which does that in browsers.
 */
import type { StandIn } from '../src/host/browser/stand-in.ts';
import type { PicturePlace } from '../src/host/channels/media-surfaces.ts';
import type { HostReportedError, HostUnsupportedError } from '../src/host/host-errors.ts';

export interface NativeApplication {
  /** Address of the script that has the `StandIn`. */
  readonly standIn: string;
  /** What it says to all calls of these channels instead, in the words of the wire. */
  readonly replies: Readonly<Record<string, object>>;
}

/** Runs in the page, before the page's first script. It gets there as a text, and so uses nothing from outside itself. */
export function runNativeApplication({ standIn, replies }: NativeApplication): void {
  const { port1, port2: wire } = new MessageChannel();
  Object.assign(globalThis, { morvaneHost: port1 });
  const say = (message: object) => wire.postMessage(JSON.stringify(message));

  wire.onmessage = async ({ data }) => {
    const { id, channel, method, arguments: given } = JSON.parse(data);
    say({ id, ...(replies[channel] ?? (await replyTo(channel, method, given))) });
  };

  async function replyTo(channel: string, method: string, given: { bytes?: unknown } | null) {
    try {
      const show = pictures[`${channel} ${method}`];
      if (show) return { answer: show(given as never) };
      if (typeof given?.bytes === 'string')
        given.bytes = Uint8Array.from(atob(given.bytes), (byte) => byte.charCodeAt(0));
      return { answer: await (await phone()).call(channel, method, given) };
    } catch (failure) {
      const error = failure as HostReportedError | HostUnsupportedError;
      if (error.name === 'HostUnsupportedError') return { unsupported: true };
      return { error: { code: error.code, message: error.message } };
    }
  }

  let starting: Promise<StandIn> | null = null;
  function phone() {
    starting ??= import(standIn).then((script) => {
      const started: StandIn = new script.StandIn();
      started.listen((channel, method, told) => say({ channel, method, arguments: told }));
      return started;
    });
    return starting;
  }

  const views: HTMLElement[] = [];
  const pictures: Record<string, (given: never) => unknown> = {
    'morvane/native_views create'() {
      const view = document.createElement('div');
      const viewId = views.push(view);
      view.dataset.nativeView = String(viewId);
      view.style.position = 'fixed';
      // Players show their picture in the first element that has the view's id: in this one, not in the page's.
      document.body.prepend(view);
      return viewId;
    },
    'morvane/native_views destroyRenderView': ({ viewId }: { viewId: number }) => views[viewId - 1]?.remove(),
    'morvane/media_surfaces place'(told: { pictures: readonly PicturePlace[] }) {
      for (const { viewId, x, y, width, height, corner, depth, isShown } of told.pictures)
        Object.assign(views[viewId - 1]?.style ?? {}, {
          left: `${x}px`,
          top: `${y}px`,
          width: `${width}px`,
          height: `${height}px`,
          borderRadius: `${corner}px`,
          visibility: isShown ? 'visible' : 'hidden',
          // Beneath the page, whatever the depth.
          zIndex: depth - 1_000_000,
        });
    },
  };
}
