import { mediaSurfacesChannel, type PicturePlace } from '../../channels/media-surfaces';
import { SmallWindow } from '../small-window';
import { answering } from '../stand-in';

/** The page draws its pictures itself here, and follows its own elements. Only what lies over the page is the host's. */
export const standIn = answering(mediaSurfacesChannel, ({ tell }) => {
  const windows = new Map<number, SmallWindow>();
  const show = (place: PicturePlace) => {
    const { viewId, window } = place;
    if (!window) {
      windows.get(viewId)?.remove();
      windows.delete(viewId);
      return;
    }
    let shown = windows.get(viewId);
    if (!shown) {
      shown = new SmallWindow({
        onTap: () => tell(mediaSurfacesChannel, 'windowTapped', { viewId }),
        onClose: () => tell(mediaSurfacesChannel, 'windowClosed', { viewId }),
        onMove: (x, y) => tell(mediaSurfacesChannel, 'windowMoved', { viewId, x, y }),
      });
      windows.set(viewId, shown);
    }
    shown.place(place, window);
  };
  return { place: ({ pictures }) => pictures.forEach(show) };
});
