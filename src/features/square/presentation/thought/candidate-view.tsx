/*
 * Shows the cards generated from a text: a pager with the pages of the selected candidate, and
 * below it a strip of thumbnails to choose another. The state comes in as a prop and isn't changed
 * here; taps and page turns call the generation controller, and its new state comes back with the
 * next render. The pager keeps its own position meanwhile: it starts from the page in the state
 * and reports its moves. Scrolling the strip near its end asks for more candidates.
 */
import { type CSSProperties, type UIEvent, useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import type {
  CommunityTextImageCandidateDto,
  CommunityTextImageCandidatePageDto,
} from '@/core/network/api/community/community-text-image-dto';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  type CommunityTextImageGenerationState,
  canLoadMore,
  selectedCandidateOf,
} from '../../domain/text-image-generation';
import styles from './candidate-view.module.css';
import type { CommunityTextImageGenerationController } from './community-text-image-generation-controller';
import { PageDots } from './page-dots';

/** The edges of the neighbours can be seen. */
const PAGE_FRACTION = 0.936;
/**
 * For the turn that a tap on a dot starts.
 */
const TURN_MS = 240;
/** Closer to the end than this, more candidates are asked for. */
const AHEAD_PX = 120;

interface CandidateViewProps {
  readonly state: CommunityTextImageGenerationState;
  readonly generation: CommunityTextImageGenerationController;
}

/** The cards in the chosen style, and the styles to choose from. */
export function CandidateView({ state, generation }: CandidateViewProps) {
  const { candidates, isLoadingCandidates, batchProcessing } = state;
  // Has to be the very object held in `candidates`, since the strip marks its thumb by comparing
  // identity. Without one, a line of text takes the place of the pager.
  const selected = selectedCandidateOf(state);
  const follow = ({ currentTarget: strip }: UIEvent<HTMLElement>) => {
    // What is left to scroll: with a content of 1000, a view of 360 and a scroll position of 530,
    // 110 remain, which is within 120. Scroll events come in quick succession, so `loadMore` is
    // called again and again near the end and has to bear it.
    if (strip.scrollWidth - strip.clientWidth - strip.scrollLeft <= AHEAD_PX) void generation.loadMore();
  };
  // The key of the preview joins the candidate and its number of pages. Another candidate, or more
  // pages of the same one, therefore mounts a new pager at the page in the state, while fresh
  // addresses for the same pages leave the user where they are.
  return (
    <>
      {selected ? (
        <Preview
          key={`${selected.candidateId} ${selected.pages.length}`}
          pages={selected.pages}
          initialIndex={state.selectedPageIndex}
          generation={generation}
        />
      ) : (
        <div className={styles.none}>{pick('候选还在生成中', 'Candidates are still being generated')}</div>
      )}
      <div className={styles.strip} onScroll={follow}>
        {candidates.map((candidate) => (
          <Thumb
            key={candidate.candidateId}
            candidate={candidate}
            isSelected={candidate === selected}
            onTap={() => generation.selectCandidate(candidate.candidateId)}
          />
        ))}
        {canLoadMore(state) && (
          <div className={styles.more}>
            {isLoadingCandidates || batchProcessing ? (
              <MvLoadingIndicator size={20} />
            ) : (
              <MvButton
                variant="text"
                style={{ padding: 0, textStyle: { fontSize: 12 } }}
                label={pick('继续加载', 'Load more')}
                onPressed={() => void generation.loadMore()}
              />
            )}
          </div>
        )}
      </div>
    </>
  );
}

interface PreviewProps {
  readonly pages: readonly CommunityTextImageCandidatePageDto[];
  /**
   * Counted from zero, and taken as the pager's start; later changes of the page come from the
   * pager itself.
   */
  readonly initialIndex: number;
  readonly generation: CommunityTextImageGenerationController;
}

function Preview({ pages, initialIndex, generation }: PreviewProps) {
  const pager = usePagerController(initialIndex);
  // The dots follow the pager directly, not the page index in the state.
  const index = usePagerIndex(pager);
  // Carries each move of the pager into the state, whether by a swipe or by a dot, so a preview
  // mounted anew can start there. What `listen` returns serves as the cleanup.
  useEffect(() => pager.listen(() => generation.selectPage(pager.index)), [pager, generation]);
  // With a single page neither the place mark nor the dots are drawn; with three, the first card
  // reads 1/3.
  const count = pages.length;
  return (
    <>
      <div className={styles.preview}>
        <Pager
          controller={pager}
          count={count}
          pageFraction={PAGE_FRACTION}
          ahead={1}
          page={(at) => {
            // A place without a page draws nothing.
            const page = pages[at];
            return (
              page && (
                <Card
                  page={page}
                  place={count > 1 ? `${at + 1}/${count}` : null}
                  onRefresh={() => void generation.refreshPreview()}
                />
              )
            );
          }}
        />
      </div>
      <div className={styles.dots}>
        {count > 1 && (
          <PageDots
            index={index}
            count={count}
            onTap={(at) => void pager.animateTo(at, TURN_MS, mvMotion.decelerate)}
          />
        )}
      </div>
    </>
  );
}

interface CardProps {
  readonly page: CommunityTextImageCandidatePageDto;
  /**
   * Null leaves the mark out.
   */
  readonly place: string | null;
  /**
   * Run by a tap on the view that stands in when the picture can't be loaded.
   */
  readonly onRefresh: () => void;
}

function Card({ page: { previewUrl, width, height }, place, onRefresh }: CardProps) {
  // The ratio reaches the stylesheet as a custom property: 3 by 4 gives 0.75. The type of React's
  // styles doesn't know such names, hence the cast.
  return (
    <div className={styles.box}>
      <div className={styles.card} style={{ '--ratio': width / height } as CSSProperties}>
        <MvNetImage
          url={previewUrl}
          width="100%"
          height="100%"
          borderRadius={12}
          gapless
          errorView={
            <MvTapSurface className={styles.expired} onTap={onRefresh}>
              {pick('预览已过期，点击刷新', 'Preview expired. Tap to refresh')}
            </MvTapSurface>
          }
        />
        {place && <span className={styles.place}>{place}</span>}
      </div>
    </div>
  );
}

interface ThumbProps {
  readonly candidate: CommunityTextImageCandidateDto;
  readonly isSelected: boolean;
  readonly onTap: () => void;
}

function Thumb({ candidate: { pages, templateName }, isSelected, onTap }: ThumbProps) {
  // A candidate without pages still gets its thumb, with its name under an empty picture.
  const [first] = pages;
  // The class shows the choice to the eye, `aria-pressed` tells it to a screen reader.
  return (
    <MvTapSurface
      className={isSelected ? `${styles.thumb} ${styles.selected}` : styles.thumb}
      aria-pressed={isSelected}
      onTap={onTap}
    >
      <div className={styles.picture}>
        {first && <MvNetImage url={first.previewUrl} width="100%" height="100%" gapless />}
      </div>
      <span className={styles.name}>{templateName}</span>
    </MvTapSurface>
  );
}
