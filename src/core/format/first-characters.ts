/** The first characters as people count them: an emoji joined of several is one. */
export function firstCharacters(text: string, count: number): string {
  if (text.length <= count) return text;
  let [end, seen] = [0, 0];
  for (const { segment } of new Intl.Segmenter().segment(text)) {
    if (seen++ === count) return text.slice(0, end);
    end += segment.length;
  }
  return text;
}
