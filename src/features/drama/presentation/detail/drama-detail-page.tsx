/*
 * Draws what is known of one drama, from two asynchronous sources. `DramaDetailPage` waits for the
 * detail and its episodes, which arrive together, and shows an indicator or a full-page error
 * until there is something to draw. `Drama` then lays the content out and starts the
 * recommendations, since their request takes a category from the detail. Either part may come back
 * as null without hiding the rest; one button then asks for both again.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { formatReadableCount } from '@/core/format/format-readable-count';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { DramaDetail } from '../../domain/drama';
import styles from './drama-detail-page.module.css';
import {
  type DramaDetailPageState,
  dramaDetailPageControllerProvider,
  dramaRecommendationsProvider,
  firstPlayableEpisode,
} from './drama-detail-page-controller';
import { DramaMoreRecommendations } from './drama-more-recommendations';

/** What a drama is about, before it is watched. */
export function DramaDetailPage({ params: { dramaId } }: PageProps<{ readonly dramaId: string }>) {
  const screen = useScreen();
  const container = useContainer();
  const provider = dramaDetailPageControllerProvider(dramaId);
  // As long as `data` is there the content is drawn, whatever `status` says. The error view and
  // the indicator are only for a page that has nothing to draw, and a reload over existing data
  // shows in the retry button instead.
  const { status, data } = useWatch(provider);
  const loadAgain = () => container.invalidate(provider);
  return (
    <div className={styles.page} data-mv-theme="dark">
      {data && (
        <Drama dramaId={dramaId} state={data} isLoading={status === 'loading'} onLoadAgain={loadAgain} />
      )}
      {!data && (
        <div className={styles.middle}>
          {status === 'error' ? (
            <MvStateView
              state="error"
              message={pick(
                '短剧加载失败，请稍后重试',
                "The drama couldn't be loaded. Please try again later",
              )}
              onAction={loadAgain}
            />
          ) : (
            <MvLoadingIndicator color="#fff" />
          )}
        </div>
      )}
      <div className={styles.bar}>
        <MvBackButton color="#fff" onPressed={() => popRouteSafely(screen)} />
      </div>
    </div>
  );
}

interface DramaProps {
  readonly dramaId: string;
  readonly state: DramaDetailPageState;
  /**
   * True while the detail and episodes are asked for again under content that is already drawn.
   */
  readonly isLoading: boolean;
  /**
   * Covers the detail and the episodes only; `Drama` invalidates the recommendations itself.
   */
  readonly onLoadAgain: () => void;
}

function Drama({ dramaId, state, isLoading, onLoadAgain }: DramaProps) {
  const screen = useScreen();
  const container = useContainer();
  const { detail, episodes } = state;
  // A drama without categories gives `undefined` here, and the recommendations are then asked for
  // without one.
  const others = dramaRecommendationsProvider({ dramaId, categoryId: detail.categoryIds[0] });
  // A failed request ends as null and not as an error, because the provider catches it. That is
  // why the button below tests for null and looks at `status` only for loading.
  const { status, data: recommendations } = useWatch(others);
  // With episodes locked, open, open this is the second; with all of them locked it is the first,
  // which the player shows as locked. A null or empty list gives `undefined`, and there is no play
  // button.
  const episode = firstPlayableEpisode(state);
  return (
    <>
      <div className={styles.ground}>
        {detail.coverUrl && <MvNetImage url={detail.coverUrl} width="100%" height="100%" />}
      </div>
      <MvScrollView className={styles.content}>
        <div className={styles.header}>
          <div className={styles.cover}>
            {detail.coverUrl && <MvNetImage url={detail.coverUrl} width="100%" height="100%" />}
          </div>
          <div>
            <h1 className={styles.title}>{detail.title}</h1>
            <div className={styles.tags}>
              {detail.categoryNames.map((name) => (
                <span key={name} className={styles.tag}>
                  {name}
                </span>
              ))}
            </div>
            {episode && (
              <MvTapSurface
                className={styles.play}
                aria-label={pick('播放', 'Play')}
                onTap={() => void AppRouteFacade.pushDramaPlayer(screen, dramaId, episode.id, '1')}
              >
                <MvSvg icon={AppSvgIcon.dramaPause} size={28} color="currentColor" />
              </MvTapSurface>
            )}
          </div>
        </div>
        <Synopsis text={detail.synopsis} />
        <Stats detail={detail} />
        {(episodes === null || recommendations === null) && (
          <div className={styles.again}>
            <MvButton
              size="small"
              loading={isLoading || status === 'loading'}
              label={pick('重试', 'Retry')}
              onPressed={() => {
                // Both are asked for anew even when only one came back null, as one button stands
                // for the two. The detail is fetched again along with the episodes because they
                // share a provider.
                container.invalidate(others);
                onLoadAgain();
              }}
            />
          </div>
        )}
        <DramaMoreRecommendations dramas={recommendations ?? []} />
      </MvScrollView>
    </>
  );
}

function Synopsis({ text }: { readonly text: string }) {
  const [isExpanded, expand] = useState(false);
  // Decides whether a tap does anything and whether the toggle is drawn, so a synopsis that fits
  // has neither.
  const [isCut, setCut] = useState(false);
  const words = useRef<HTMLParagraphElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: Another text is as long as it is.
  useLayoutEffect(() => {
    // The paragraph is rendered unconditionally, so the ref is set by the time a layout effect
    // runs.
    const element = words.current as HTMLElement;
    // Text that needs 120 pixels in a box of 60 is cut. Opened, both heights would be equal and
    // the way to collapse it would vanish, so opening must not measure again: the effect depends
    // on `text` alone. As a layout effect it runs before the browser paints, and the toggle
    // doesn't pop in late.
    setCut(element.scrollHeight > element.clientHeight);
  }, [text]);
  return (
    <MvTapSurface
      className={styles.synopsis}
      aria-expanded={isExpanded}
      onTap={isCut ? () => expand(!isExpanded) : undefined}
    >
      <h2 className={styles.heading}>{pick('剧情简介', 'Synopsis')}</h2>
      <p ref={words} className={`${styles.text} ${isExpanded ? '' : styles.collapsed}`}>
        {text}
      </p>
      {isCut && (
        <div className={styles.toggle}>{isExpanded ? pick('收起', 'Collapse') : pick('展开', 'Expand')}</div>
      )}
    </MvTapSurface>
  );
}

/**
 * A rating of 9 is written as "9.0". The English singular goes by the raw count, not by the
 * formatted text, so exactly 1 gives "1 review".
 */
function Stats({ detail: { rating, heatCount, commentCount } }: { readonly detail: DramaDetail }) {
  const reviews = formatReadableCount(commentCount);
  return (
    <div className={styles.stats}>
      <div className={styles.stat}>
        <div className={styles.value}>{rating.toFixed(1)}</div>
        <div className={styles.label}>{pick('推荐率', 'Recommendation Rate')}</div>
      </div>
      <div className={styles.stat}>
        <div className={styles.value}>{formatReadableCount(heatCount)}</div>
        <div className={styles.label}>
          {pick(`${reviews}人点评`, commentCount === 1 ? '1 review' : `${reviews} reviews`)}
        </div>
      </div>
    </div>
  );
}
