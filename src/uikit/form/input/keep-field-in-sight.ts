import { scrollerBetween } from '@/uikit/gestures/scrollers';

/**
 * A box has become lower, as when the keyboard came up beneath it: scrolls the field that is written in back into sight,
 * with its `scroll-margin`. Not `scrollIntoView`, which would move the page stack too while a screen is on its way.
 */
export function keepFieldInSight(box: HTMLElement): void {
  const field = document.activeElement;
  // A field of several lines scrolls, too, but only what is in it.
  const around = field && box.contains(field) ? field.parentElement : null;
  const scroller = around && scrollerBetween(around, box);
  if (!field || !scroller) return;
  const margin = Number.parseFloat(getComputedStyle(field).scrollMarginBottom) || 0;
  const hidden = field.getBoundingClientRect().bottom + margin - scroller.getBoundingClientRect().bottom;
  if (hidden > 0) scroller.scrollTop += hidden;
}
