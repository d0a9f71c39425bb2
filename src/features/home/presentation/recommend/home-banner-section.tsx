/*
 * Shows the banners as a carousel that plays by itself, with a skeleton while they load and a
 * compact error with a retry if that failed. A tapped banner becomes an action, then a navigation
 * request, which goes to the navigation engine. A list that loaded empty leaves just the section's
 * wrapper.
 */
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { navigationEngineProvider } from '@/shared/navigation/navigation-engine';
import { MvCarouselImageSource } from '@/uikit/common/carousel/carousel-pictures';
import { MvCarousel } from '@/uikit/common/carousel/mv-carousel';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { h, r } from '@/uikit/foundation/design-units';
import { toBannerAction, toNavigationRequest } from '../../domain/banner-action';
import type { IndexImg } from '../../domain/index-img';
import { HomeBannerSectionSkeleton } from '../home-skeletons';
import styles from './home-banner-section.module.css';
import { homeBannersProvider } from './home-previews';

/** What the operators want to be seen first. */
export function HomeBannerSection() {
  const { container } = useScreen();
  const { status, items: banners } = useWatch(homeBannersProvider);
  // The retry needs the controller itself, to call load(true); useWatch above gives only the state
  // to draw.
  const section = useHandle(homeBannersProvider);
  if (status === 'loading') return <HomeBannerSectionSkeleton />;

  // The engine is read at the moment of the tap, so the section doesn't subscribe to it. The
  // banner's relation travels beside the action as a separate argument.
  const open = (banner: IndexImg) =>
    void container
      .read(navigationEngineProvider)
      .navigate(toNavigationRequest(toBannerAction(banner), banner.relation));
  // The carousel reports positions, not banners, so each one is looked up again in the current
  // list. A position that has no banner there makes the tap do nothing.
  return (
    <div className={styles.section}>
      {status === 'failed' ? (
        <MvStateView state="error" size="compact" onAction={() => void section.load(true)} />
      ) : (
        banners.length > 0 && (
          <div className={styles.pictures}>
            <MvCarousel
              autoPlay
              height={h(100)}
              cornerRadius={r(8)}
              sources={banners.map(({ imgUrl }) => MvCarouselImageSource.network(imgUrl))}
              itemBuilder={(at) => <MvNetImage url={banners[at]?.imgUrl ?? ''} width="100%" height="100%" />}
              onTap={(at) => banners[at] && open(banners[at])}
            />
          </div>
        )
      )}
    </div>
  );
}
