/*
 * Shows web content in a `WebFrame` inside the element whose id is the view's name. `move` and
 * `close` find the frame by that name, and do nothing when there is none.
 */
import { webViewChannel } from '../../channels/web-view';
import { HostReportedError } from '../../host-errors';
import { answering } from '../stand-in';
import { WebFrame } from '../web-frame';

export const standIn = answering(webViewChannel, ({ switches, tell }) => {
  const frames = new Map<string, WebFrame>();
  return {
    open({ view, ...content }) {
      const place = document.getElementById(view);
      if (!place) throw new HostReportedError('not_found');
      const frame = new WebFrame(place, content, {
        changed: (state) => tell(webViewChannel, 'changed', { view, ...state }),
        // A function, not a value, so that a fault set after the opening is still seen.
        fault: () => switches.get<string | null>('web.fault', null),
      });
      frames.set(view, frame);
    },
    move: ({ view, to }) => frames.get(view)?.move(to),
    close({ view }) {
      frames.get(view)?.close();
      frames.delete(view);
    },
  };
});
