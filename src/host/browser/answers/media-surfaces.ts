import { mediaSurfacesChannel, type PicturePlace } from '../../channels/media-surfaces';
import { closeSmallWindow, SmallWindow, smallWindows } from '../small-window';
import { answering } from '../stand-in';

/** The page draws its pictures itself here, and follows its own elements. Only what lies over the page is the host's. */
export const standIn = answering(mediaSurfacesChannel, ({ tell }) => {
  const show = (place: PicturePlace) => {
    const { viewId, window } = place;
    if (!window) return closeSmallWindow(viewId);
    let shown = smallWindows.get(viewId);
    if (!shown) {
      shown = new SmallWindow({
        onTap: () => tell(mediaSurfacesChannel, 'windowTapped', { viewId }),
        onClose: () => tell(mediaSurfacesChannel, 'windowClosed', { viewId }),
        onMove: (x, y) => tell(mediaSurfacesChannel, 'windowMoved', { viewId, x, y }),
      });
      smallWindows.set(viewId, shown);
    }
    shown.place(place, window);
  };
  return { place: ({ pictures }) => pictures.forEach(show) };
});
