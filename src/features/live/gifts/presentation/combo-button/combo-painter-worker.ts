import { type ComboCanvases, type ComboLook, ComboPainter } from './combo-painter';

/** The canvases of a new button, which takes the last one's place, and then what happens to it. */
export type ComboPainterMessage =
  { readonly open: ComboCanvases } | { readonly look: Partial<ComboLook> } | 'hit' | 'clear' | 'close';

let painter: ComboPainter | null = null;

addEventListener('message', ({ data }: MessageEvent<ComboPainterMessage>) => {
  if (data === 'hit') painter?.playHit();
  else if (data === 'clear') painter?.clear();
  else if (data === 'close') {
    painter?.dispose();
    painter = null;
  } else if ('look' in data) painter?.show(data.look);
  else painter = new ComboPainter(data.open);
});
