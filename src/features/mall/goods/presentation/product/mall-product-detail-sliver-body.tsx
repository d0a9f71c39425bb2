/*
 * Lays out a product's page as one scrolling list of gallery, info, optional reviews and details,
 * and keeps the selected tab in step with it. The tab is set from two sides: followSections
 * reports the section being read, and a tap on a tab starts a glide to its section. While a glide
 * runs, the reports are only noted in a ref, so the tab doesn't run through the sections passed on
 * the way.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { followSections } from './follow-sections';
import { glideTo } from './glide-to';
import {
  MallProductDetailHeaderToolbar,
  type MallProductDetailHeaderToolbarProps,
} from './mall-product-detail-header-toolbar';
import styles from './mall-product-detail-sliver-body.module.css';
import { MallProductDetailStickyAnchorTabs } from './mall-product-detail-sticky-anchor-tabs';

/** A section counts as reached so many pixels before it is. */
const NEARLY = 12;
const TO_TOP_MS = 420;
const TO_SECTION_MS = 480;
const easeOutCubic = cubicBezier(0.215, 0.61, 0.355, 1);

/**
 * The three props left out are supplied by this component itself; the others pass through to the
 * toolbar as they are.
 */
interface MallProductDetailSliverBodyProps
  extends Omit<MallProductDetailHeaderToolbarProps, 'bar' | 'scroller' | 'tabs'> {
  readonly gallery: ReactNode;
  readonly info: ReactNode;
  /** Null for a product that nobody has reviewed. */
  readonly reviews: ReactNode;
  readonly details: ReactNode;
}

/** What scrolls on a product's page, with the toolbar over it and its tabs in step with what is being read. */
export function MallProductDetailSliverBody({
  gallery,
  info,
  reviews,
  details,
  ...toolbar
}: MallProductDetailSliverBodyProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  // Indexed like the tabs. The array is filled in place and never replaced, so followSections and
  // jump look at the same one.
  const sections = useRef<(HTMLElement | null)[]>([null, null, null]);
  const reading = useRef(0);
  const way = useRef<ReturnType<typeof glideTo> | null>(null);
  const [tab, setTab] = useState(0);
  const hasReviews = reviews !== null;
  const part = (at: number) => (element: HTMLElement | null) => {
    sections.current[at] = element;
  };
  // Works only once the toolbar is mounted, so it is called from effects and handlers and not
  // while rendering.
  const barHeight = () => (bar.current as HTMLElement).offsetHeight;

  // biome-ignore lint/correctness/useExhaustiveDependencies: Reviews that come later are a section more.
  useEffect(
    () =>
      followSections(scroller.current as HTMLElement, sections.current, barHeight() + NEARLY, (index) => {
        reading.current = index;
        if (!way.current) setTab(index);
      }),
    [hasReviews],
  );

  const jump = async (index: number) => {
    const list = scroller.current as HTMLElement;
    const section = sections.current[index];
    setTab(index);
    // Slot 1 is null for a product without reviews; then no glide starts.
    if (!section) return;
    // Measures what is left to scroll at the time it is called, not at the time of the tap. With
    // the section 900 below the list's top and a bar of 88 that is 812, but if the list can scroll
    // only 500 further, it is 500.
    const left = () =>
      index === 0
        ? -list.scrollTop
        : Math.min(
            section.getBoundingClientRect().top - list.getBoundingClientRect().top - barHeight(),
            list.scrollHeight - list.clientHeight - list.scrollTop,
          );
    const ms = MvMotion.resolveDuration(index === 0 ? TO_TOP_MS : TO_SECTION_MS);
    // The earlier jump, still waiting for its glide, then finds another one in the ref and returns
    // without touching the tab.
    way.current?.stop();
    const own = glideTo(list, left, ms, easeOutCubic);
    way.current = own;
    const hasArrived = await own.arrived;
    // Another jump may have taken over.
    if (way.current !== own) return;
    way.current = null;
    // A glide that was broken off did not reach its section, so the tab goes back to the one last
    // reported.
    if (!hasArrived) setTab(reading.current);
  };
  useEffect(() => () => way.current?.stop(), []);

  return (
    <div className={styles.page}>
      <MvScrollView ref={scroller}>
        {gallery}
        <section ref={part(0)}>{info}</section>
        {reviews && (
          <section ref={part(1)} className={styles.section}>
            {reviews}
          </section>
        )}
        <section ref={part(2)} className={styles.section}>
          {details}
        </section>
      </MvScrollView>
      <MallProductDetailHeaderToolbar
        {...toolbar}
        bar={bar}
        scroller={scroller}
        tabs={<MallProductDetailStickyAnchorTabs selected={tab} onSelect={jump} />}
      />
    </div>
  );
}
