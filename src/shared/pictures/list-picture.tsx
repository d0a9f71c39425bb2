import { type ComponentProps, type ReactNode, useCallback, useState } from 'react';
import { loadInTurn } from '@/uikit/common/image/load-in-turn';
import { TryAgainOnline } from '@/uikit/common/image/try-again-online';
import { isScrolling } from '@/uikit/gestures/is-scrolling';
import styles from './list-picture.module.css';

export interface ListPictureProps extends Omit<ComponentProps<'div'>, 'children'> {
  /** Blank for none. */
  readonly url: string;
  /** Stands in the place of a picture that there isn't. */
  readonly instead: ReactNode;
}

/**
 * A picture in a list that is flung through hundreds of them, and fills its box. It comes into the page when it is
 * whole; and one that comes back into sight is the same element as before, with nothing to load or to hear of.
 */
export function ListPicture({ url, instead, ...box }: ListPictureProps) {
  const [failed, setFailed] = useState('');
  const show = useCallback(
    (frame: HTMLDivElement | null) => (frame ? showIn(frame, url, () => setFailed(url)) : undefined),
    [url],
  );
  const isThere = url !== '' && url !== failed;
  return (
    <div ref={isThere ? show : null} {...box}>
      {!isThere && instead}
      {failed !== '' && <TryAgainOnline onOnline={() => setFailed('')} />}
    </div>
  );
}

/** Those that have gone out of sight, the longest gone first. */
const gone = new Map<string, HTMLImageElement>();
const REMEMBERED = 300;

function showIn(frame: HTMLElement, url: string, fail: () => void): () => void {
  const picture = gone.get(url) ?? new Image();
  gone.delete(url);
  const show = (motion = '') => {
    picture.className = `${styles.picture} ${motion}`;
    frame.append(picture);
  };
  const load = () => {
    picture.alt = '';
    picture.decoding = 'async';
    picture.onerror = fail;
    // In a list that runs nobody sees it fade in, and each fade would cost a layer of its own.
    picture.onload = () => show(isScrolling() ? '' : styles.fading);
    picture.src = url;
  };
  let cancel = () => {};
  if (isWhole(picture)) show();
  else cancel = loadInTurn(load);
  return () => {
    cancel();
    picture.onload = picture.onerror = null;
    picture.remove();
    if (isWhole(picture)) remember(url, picture);
  };
}

const isWhole = (picture: HTMLImageElement) => picture.complete && picture.naturalWidth > 0;

function remember(url: string, picture: HTMLImageElement): void {
  gone.set(url, picture);
  const [oldest] = gone.keys();
  if (gone.size > REMEMBERED && oldest !== undefined) gone.delete(oldest);
}
