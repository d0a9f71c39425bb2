import { channel, method } from '../channel';
import { nothing, number } from '../shapes';

/** Live pictures and the camera's preview, or a film on demand. */
export type NativeViewType = 'v2_live_view_factory' | 'vod_render_view';

/**
 * Places for the host's pictures. The page has an element for each, with the view's id in `data-native-view`; where it
 * lies and how deep is told by the layer of surfaces.
 *
 * - `create` answers the id of a new view. No id comes twice.
 * - `clearVideoFrame` takes the last picture out of a view that no player has any more.
 * - `destroyRenderView` ends a view; its element has gone by then.
 */
export const nativeViewsChannel = channel('morvane/native_views', {
  create: method<{ type: NativeViewType }, number>(number),
  clearVideoFrame: method<{ viewId: number }, number | null>((code) => (code == null ? null : number(code))),
  destroyRenderView: method<{ viewId: number }, void>(nothing),
});
