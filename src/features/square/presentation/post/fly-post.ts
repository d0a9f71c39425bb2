/**
 * The flight of a post's cover between its card and its page: the picture flies over everything, and the page grows
 * behind it out of the card. Either alone would show two texts over each other, or jump with tall pictures.
 */
import { lerpRect, type Rect, rectWithin, type Size } from '@/uikit/flight/rect';
import type { Shuttle } from '@/uikit/flight/use-flight';
import { scrollerBetween } from '@/uikit/gestures/scrollers';

const CARD_RADIUS = 4;

interface Flight {
  /** The card's cover, and where the page shows it. */
  readonly card: HTMLElement;
  readonly arrival: HTMLElement;
  readonly page: HTMLElement;
  readonly space: HTMLElement;
}

/** Null when there is nothing to be seen at one of the ends. */
export function flyPost(flight: Flight): Shuttle | null {
  const picture = flyPicture(flight);
  if (!picture) return null;
  const paintPage = growPage(flight);
  return {
    element: picture.element,
    paint(progress) {
      paintPage(progress);
      picture.paint(progress);
    },
  };
}

/** What hides a part of the card hides it of the picture, too. */
function flyPicture({ card, arrival, space }: Flight): Shuttle | null {
  const shown = card.querySelector('img');
  const all: Rect = { x: 0, y: 0, width: space.clientWidth, height: space.clientHeight };
  const [begin, end] = [rectWithin(card, space), rectWithin(arrival, space)];
  const seen = common(begin, viewOf(card, space) ?? all);
  const arrived = common(end, viewOf(arrival, space) ?? all);
  if (seen.height === 0 || arrived.height === 0) return null;

  const size: Size = shown?.naturalWidth
    ? { width: shown.naturalWidth, height: shown.naturalHeight }
    : { width: begin.width, height: begin.height };
  const [from, to] = [covering(size, begin), covering(size, end)];
  const element = document.createElement('div');
  element.style.cssText = 'position:absolute;inset:0;background:#f2f2f5;will-change:clip-path';
  const picture = new Image();
  picture.decoding = 'sync';
  if (shown?.naturalWidth) picture.src = shown.currentSrc;
  picture.style.cssText = `position:absolute;top:0;left:0;transform-origin:0 0;will-change:transform;width:${to.width}px;height:${to.height}px`;
  element.append(picture);
  return {
    element,
    paint(progress) {
      const frame = lerpRect(seen, arrived, progress);
      const image = lerpRect(from, to, progress);
      element.style.clipPath = `inset(${edges(frame, all)} round ${CARD_RADIUS * (1 - progress)}px)`;
      picture.style.transform = `translate(${image.x}px, ${image.y}px) scale(${image.width / to.width})`;
    },
  };
}

/** The page itself, as small as the card and cut to its shape, grows to its place. */
function growPage({ card, arrival, page, space }: Flight): (progress: number) => void {
  const [begin, end] = [rectWithin(card, space), rectWithin(arrival, space)];
  const outline = rectWithin(card.closest('[role="article"]') ?? card, space);
  const whole: Rect = { x: 0, y: 0, width: space.clientWidth, height: space.clientHeight };
  return (progress) => {
    const image = lerpRect(begin, end, progress);
    const box = lerpRect(outline, whole, progress);
    const scale = image.width / end.width;
    const x = image.x - end.x * scale;
    const y = image.y - end.y * scale;
    const seen = {
      x: (box.x - x) / scale,
      y: (box.y - y) / scale,
      width: box.width / scale,
      height: box.height / scale,
    };
    page.style.opacity = String(Math.min(1, progress * 5));
    page.style.transform = `translate(${x}px, ${y}px) scale(${scale})`;
    page.style.clipPath = `inset(${edges(seen, whole)})`;
  };
}

const edges = ({ x, y, width, height }: Rect, within: Size) =>
  [y, within.width - x - width, within.height - y - height, x].map((edge) => `${edge}px`).join(' ');

function viewOf(element: HTMLElement, space: HTMLElement): Rect | null {
  const scroller = scrollerBetween(element, document.body);
  return scroller && rectWithin(scroller, space);
}

/** A picture that fills a frame, whatever of it stands out. */
function covering({ width, height }: Size, frame: Rect): Rect {
  const scale = Math.max(frame.width / width, frame.height / height);
  return {
    x: frame.x + (frame.width - width * scale) / 2,
    y: frame.y + (frame.height - height * scale) / 2,
    width: width * scale,
    height: height * scale,
  };
}

function common(a: Rect, b: Rect): Rect {
  const x = Math.max(a.x, b.x);
  const y = Math.max(a.y, b.y);
  return {
    x,
    y,
    width: Math.max(0, Math.min(a.x + a.width, b.x + b.width) - x),
    height: Math.max(0, Math.min(a.y + a.height, b.y + b.height) - y),
  };
}
