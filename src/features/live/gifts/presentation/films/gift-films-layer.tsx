import { useEffect } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { useCovered } from '@/router/use-screen';
import { useInVisit } from '../../../room/visit/use-visit';
import { giftFilmsProvider } from '../play/gift-films';
import { giftFilmPreloadProvider } from './film-preload';
import styles from './gift-films-layer.module.css';
import { GiftFullscreenEffectView } from './gift-fullscreen-effect-view';

/** The film that plays over the room just now. While another page lies over the room nothing is to be heard of it. */
export function GiftFilmsLayer() {
  useHandle(giftFilmPreloadProvider);
  const films = useHandle(giftFilmsProvider);
  const play = useInVisit(giftFilmsProvider, ({ activeFullscreenPlay }) => activeFullscreenPlay);
  const isCovered = useCovered();
  useEffect(() => (isCovered ? undefined : films.show()), [films, isCovered]);
  if (!play || isCovered) return null;
  return (
    <div className={styles.layer}>
      <GiftFullscreenEffectView key={play.instanceId} play={play} />
    </div>
  );
}
