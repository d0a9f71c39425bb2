/** A name that fits below an avatar: of a long one, how it begins and how it ends. */
export function middleEllipsizeNickname(name: string): string {
  const trimmed = name.trim();
  // By what people see as one character, so that no emoji is cut in two.
  const characters = Array.from(new Intl.Segmenter().segment(trimmed), ({ segment }) => segment);
  if (characters.length <= 5) return trimmed;
  return `${characters.slice(0, 2).join('')}...${characters.slice(-2).join('')}`;
}
