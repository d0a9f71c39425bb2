/*
 * Follows one film's state by its token and shows the current subtitle, trimmed; missing or blank
 * text renders nothing.
 */
import { useVodState } from '@/shared/media/vod/use-vod-state';
import type { VodViewToken } from '@/shared/media/vod/vod-playback-state';
import styles from './film-subtitles.module.css';

/** What is said in a film just now. */
export function FilmSubtitles({ token }: { readonly token: VodViewToken }) {
  const text = useVodState(token, ({ subtitleText }) => subtitleText?.trim());
  return text ? <p className={styles.subtitles}>{text}</p> : null;
}
