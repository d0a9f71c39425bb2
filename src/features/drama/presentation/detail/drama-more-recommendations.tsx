/*
 * Draws the grid of other dramas beneath a drama's detail. The list comes from the page, while the
 * ids to leave out come from a watched set, so an id that joins the set takes its card away
 * without a new request.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { DramaCard } from '@/shared/content-cards/drama-card';
import { episodeCountText } from '@/shared/content-cards/episode-count-text';
import { dramaNotInterestedIdsProvider } from '@/shared/moderation/drama-not-interested-ids';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import type { DramaRecommendation } from '../../domain/drama';
import styles from './drama-detail-page.module.css';

/**
 * About 0.73, the same for each card, so the covers line up whatever the pictures measure.
 */
const COVER = 110 / 150;

/** Other dramas of this kind, but for those that the viewer doesn't want to see again. */
export function DramaMoreRecommendations({ dramas }: { readonly dramas: readonly DramaRecommendation[] }) {
  const screen = useScreen();
  const unwanted = useWatch(dramaNotInterestedIdsProvider);
  const shown = dramas.filter(({ id }) => !unwanted.has(id));
  // No heading stands over an empty grid. That covers a list still loading or failed, which the
  // page passes as empty, and one whose dramas are all unwanted.
  if (shown.length === 0) return null;
  return (
    <section className={styles.more}>
      <h2>{pick('更多好剧推荐', 'More Recommendations')}</h2>
      <div className={styles.grid}>
        {shown.map((drama) => (
          <DramaCard
            key={drama.id}
            coverUrl={drama.coverUrl}
            coverAspectRatio={COVER}
            title={drama.title}
            titleColor="#fff"
            subtitle={episodeCountText(drama.episodeCount, drama.isComplete)}
            onTap={() => void AppRouteFacade.pushDramaDetail(screen, drama.id)}
          />
        ))}
      </div>
    </section>
  );
}
