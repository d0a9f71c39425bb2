const FAR_BELOW = 1_000_000;

/**
 * Tells which section is being read: the first that reaches below a line, so many pixels under the scroller's upper edge.
 * The browser watches the line, so nothing is measured on a scroll, and a picture above that gets its height counts at
 * once. Sections follow each other without a gap; one that is missing is null.
 */
export function followSections(
  scroller: HTMLElement,
  sections: readonly (HTMLElement | null)[],
  line: number,
  tell: (index: number) => void,
): () => void {
  const reach = sections.map(() => false);
  const watching = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries)
        reach[sections.indexOf(target as HTMLElement)] = isIntersecting;
      const first = reach.indexOf(true);
      tell(first === -1 ? sections.length - 1 : first);
    },
    { root: scroller, rootMargin: `${-line}px 0px ${FAR_BELOW}px 0px` },
  );
  for (const section of sections) if (section) watching.observe(section);
  return () => watching.disconnect();
}
