import { graphemesOf } from '../../domain/community-text-image-input';
import { mostThat, type Split } from '../../domain/thought-flow';

const LINES_OF_A_CARD = 12;

/** Says how much of a text a card takes, by setting it in `block`, which looks like a card's text and isn't seen. */
export function splitAtMaxLines(block: HTMLElement): Split {
  const fits = (text: string) => {
    // A line break at the end begins a line only when something follows.
    block.textContent = text.endsWith('\n') ? `${text}\u200b` : text;
    const lineHeight = Number.parseFloat(getComputedStyle(block).lineHeight);
    return Math.round(block.offsetHeight / lineHeight) <= LINES_OF_A_CARD;
  };
  return (text) => {
    if (fits(text)) return [text, ''];
    const characters = graphemesOf(text);
    const first = (count: number) => characters.slice(0, count).join('');
    // As a rule a letter or two are too much, so the search begins at the end.
    let high = characters.length - 1;
    let low = high;
    for (let step = 1; low > 0 && !fits(first(low)); step *= 2) {
      high = low - 1;
      low = Math.max(0, low - step);
    }
    // A card always takes something, or the text would never end.
    const head = first(
      Math.max(
        1,
        mostThat((count) => fits(first(count)), high, low),
      ),
    );
    return [head, text.slice(head.length)];
  };
}
