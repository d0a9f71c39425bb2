/** Pictures that say something carry their words in their address, so that they too need nothing but it. */
export const seedOfText = (text: string): string => Buffer.from(text).toString('base64url');
export const textOfSeed = (seed: string): string => Buffer.from(seed, 'base64url').toString();

interface Writing {
  x: number;
  y: number;
  size: number;
  colour: string;
  anchor?: 'start' | 'middle' | 'end';
  weight?: number;
  serif?: boolean;
}

/** One line of text; its foot stands on y. */
export function words(
  text: string,
  { x, y, size, colour, anchor = 'start', weight = 400, serif }: Writing,
): string {
  const letters = text.replace(/[&<>]/g, (letter) => `&#${letter.charCodeAt(0)};`);
  const family = serif ? 'Noto Serif CJK SC,Songti SC,serif' : 'PingFang SC,Noto Sans CJK SC,sans-serif';
  return `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}" text-anchor="${anchor}" font-weight="${weight}" font-family="${family}">${letters}</text>`;
}

const characters = new Intl.Segmenter();
const closing = '[，。、；：？！）》」』”’…]';
/** What goes along to the next line with the letter that has no room: of a word that has begun all of it. */
const goesAlong = {
  closing: new RegExp(`(?<=.).${closing}*$`, 'u'),
  other: /(?<= )[!-~]+$/,
};

const widthOf = (letter: string) => (letter.charCodeAt(0) < 0x2000 ? 0.55 : 1);

/**
 * Breaks a text into lines of so many wide letters, as a browser does; those of the Latin alphabet count half. Marks that
 * close something never begin a line.
 */
export function linesOf(text: string, width: number): string[] {
  return text.split('\n').flatMap((paragraph) => {
    const lines = [''];
    let used = 0;
    for (const { segment: letter } of characters.segment(paragraph)) {
      const own = widthOf(letter);
      if (used + own > width) {
        const line = lines.pop() ?? '';
        const tail = new RegExp(closing).test(letter) ? goesAlong.closing : goesAlong.other;
        const word = letter === ' ' ? '' : (tail.exec(line)?.[0] ?? '');
        lines.push(line.slice(0, line.length - word.length), word);
        used = [...word].reduce((sum, one) => sum + widthOf(one), 0);
      }
      lines[lines.length - 1] += letter;
      used += own;
    }
    return lines;
  });
}
