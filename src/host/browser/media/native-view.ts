/** The element that the page has for a view of the host; null when it has gone. */
export function findView(viewId: number): HTMLElement | null {
  return document.querySelector<HTMLElement>(`[data-native-view="${viewId}"]`);
}

/**
 * Shows a picture in a view, over the whole of it. One that plays goes on without a break, and what was seen there before
 * stays until this one has something to show.
 */
export function showInView(picture: HTMLVideoElement, viewId: number): boolean {
  const view = findView(viewId);
  if (!view) return false;
  if (picture.parentElement === view) return true;
  view.style.background = '#000';
  const before = [...view.children];
  picture.requestVideoFrameCallback(() => {
    for (const old of before) if (old.parentElement === view) old.remove();
  });
  Object.assign(picture.style, {
    position: 'absolute',
    inset: '0',
    width: '100%',
    height: '100%',
    objectFit: 'cover',
  });
  if (picture.isConnected && 'moveBefore' in view) view.moveBefore(picture, null);
  else {
    view.append(picture);
    // A picture that had left the page has stopped.
    picture.play().catch(() => {});
  }
  return true;
}
