/** So many dots are seen at a time. */
export const DOTS_SEEN = 5;

export interface CarouselDots {
  /** The first image whose dot is seen. */
  readonly start: number;
  /** One for each image; a small one at an edge says that more lie beyond. */
  readonly dots: readonly ('full' | 'small')[];
}

export function carouselDots(index: number, count: number): CarouselDots {
  if (count <= DOTS_SEEN) return { start: 0, dots: Array(count).fill('full') };
  const start = index <= 3 ? 0 : index < count - 2 ? index - 3 : count - DOTS_SEEN;
  const last = start + DOTS_SEEN - 1;
  const isEdge = (at: number) => (at <= start && start > 0) || (at >= last && last < count - 1);
  return {
    start,
    dots: Array.from({ length: count }, (_, at) => (at !== index && isEdge(at) ? 'small' : 'full')),
  };
}
