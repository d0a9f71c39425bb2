import { cubicBezier } from '@/core/motion/cubic-bezier';

/** As high as the toolbar's row, in pixels. */
const ROW = 56;
const [WHITE, INK] = [0xff, 0x27];

const easeInOut = cubicBezier(0.42, 0, 0.58, 1);
const within = (value: number) => Math.max(0, Math.min(1, value));

/** What the toolbar looks like when the page is scrolled so far, over a gallery as high as the screen is wide. */
export function lookOfToolbar(offset: number, width: number) {
  /** How far the page has left its gallery, which is what the system's bars follow. */
  const collapsed = width - ROW <= 1 ? 0 : easeInOut(within(offset / (width - ROW)));
  const way = width <= 0 ? 1 : within(offset / width);
  const grey = Math.round(WHITE + (INK - WHITE) * collapsed);
  return {
    collapsed,
    ink: `rgb(${grey}, ${grey}, ${grey})`,
    /** Of the buttons that lie on the picture. */
    overGallery: within(1 - way / 0.4),
    /** Of the white bar with the search and the tabs. */
    asBar: way >= 0.9 ? 1 : easeInOut(within((way - 0.6) / 0.3)),
  };
}
