import type { Size } from '@/uikit/flight/rect';

/**
 * Fetches a picture before it is shown, so that it is there at once when it is. Ends with its size in its own pixels,
 * or with nothing when it can't be had.
 */
export function loadPicture(address: string): Promise<Size | null> {
  const picture = new Image();
  return new Promise((resolve) => {
    const tell = () => {
      const { naturalWidth: width, naturalHeight: height } = picture;
      resolve(width > 0 && height > 0 ? { width, height } : null);
    };
    picture.onload = tell;
    picture.onerror = () => resolve(null);
    picture.src = address;
    if (picture.complete) tell();
  });
}
