import type { SyntheticEvent } from 'react';
import styles from './splash-media.module.css';

const appear = ({ currentTarget }: SyntheticEvent<HTMLElement>) => {
  currentTarget.style.opacity = '1';
};

/** For a picture or a film that covers the page as soon as there is something to see. */
export const splashMedia = { className: styles.media, onLoad: appear, onLoadedData: appear };
