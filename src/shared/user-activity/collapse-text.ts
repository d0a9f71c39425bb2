/**
 * How much of a text stands before "… more" when there is too little room for all of it; null when there is enough.
 * `fits` answers whether so much text finds its room.
 */
export function collapseText(text: string, label: string, fits: (text: string) => boolean): string | null {
  if (fits(text)) return null;
  // As people count characters. Made only now: the first one takes the browser some 30 ms.
  const characters = new Intl.Segmenter().segment(text);
  const ends = Array.from(characters, ({ index, segment }) => index + segment.length);
  const beginning = (count: number) => `${text.slice(0, ends[count - 1] ?? 0).trimEnd()}…`;
  let most = 0;
  for (let least = 1, last = ends.length; least <= last; ) {
    const middle = (least + last) >> 1;
    if (fits(beginning(middle) + label)) {
      most = middle;
      least = middle + 1;
    } else last = middle - 1;
  }
  // One less than there is room for, so that another rounding of widths changes no line.
  return beginning(most > 0 && most < ends.length ? most - 1 : most);
}
