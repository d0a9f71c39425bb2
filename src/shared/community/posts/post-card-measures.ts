/**
 * What a card of a post shows of it, and how high it is by that: a waterfall places its cards before any is drawn.
 * Lengths are those of the design, where two cards stand side by side on 375.
 */
import { themeTokens } from '@/uikit/foundation/theme/theme-tokens';
import type { CommunityPost } from './community-post';

export const POST_CARD_WIDTH = 180;
const PADDING = 8;
const TITLE_SIZE = 13;
const TITLE_LINE = 1.3 * TITLE_SIZE;
const FOOT = 24;

/** Width ÷ height. */
export function coverAspectRatio({ mediaList: [first] }: Pick<CommunityPost, 'mediaList'>): number {
  if (!first) return 1;
  if (first.width <= 0 || first.height <= 0) return 0.75;
  return Math.min(1.4, Math.max(0.6, first.width / first.height));
}

export function resolveCoverUrl({ mediaList: [first] }: Pick<CommunityPost, 'mediaList'>): string | null {
  return first?.coverUrl.trim() || first?.url.trim() || null;
}

/** The first paragraph. */
export function resolveWaterfallTitle(text: string, fallback: string): string {
  const [first = '', ...rest] = text.trim().split('\n\n');
  return first.trim() || rest.join('\n\n').trim() || fallback;
}

/** In widths (`w`) and heights (`h`) of the design. */
export interface CardHeight {
  readonly w: number;
  readonly h: number;
}

export function postCardHeight(post: CommunityPost): CardHeight {
  const cover = POST_CARD_WIDTH / coverAspectRatio(post);
  return { w: cover + 2 * PADDING + titleLines(post) * TITLE_LINE + FOOT, h: 8 };
}

/** To measure a title costs more than to draw it. */
const known = new WeakMap<CommunityPost, 1 | 2>();

/** One or two, as the browser will break it. */
export function titleLines(post: CommunityPost): 1 | 2 {
  // What stands for a title that there isn't takes one line, whatever it says.
  const lines = known.get(post) ?? measuredLines(resolveWaterfallTitle(post.content, ''));
  known.set(post, lines);
  return lines;
}

let ruler: CanvasRenderingContext2D | null = null;

function measuredLines(title: string): 1 | 2 {
  ruler ??= document.createElement('canvas').getContext('2d');
  if (!ruler) return 1;
  ruler.font = `${TITLE_SIZE}px ${themeTokens.fontFamily.map((name) => JSON.stringify(name)).join()}`;
  return ruler.measureText(title.replace(/\s+/g, ' ')).width > POST_CARD_WIDTH - 2 * PADDING ? 2 : 1;
}
