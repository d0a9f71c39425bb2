/** "@name" in the room's chat. One that the app has written ends with U+200B, so that a name may have spaces in it. */
export const kLiveChatMentionPattern = /@[^\u200b@]+\u200b|@[^ \t\r\n@]+/g;

/** Everything up to the first mention, the mention, and so on: the odd ones are mentions. */
export const splitAtMentions = (text: string): readonly string[] =>
  text.split(new RegExp(`(${kLiveChatMentionPattern.source})`)).map(stripLiveChatMentionBoundary);

const stripLiveChatMentionBoundary = (text: string): string => text.replaceAll('\u200b', '');

/** As it is put into the text. Null for a name of nothing but spaces. */
export function mentionOf(name: string): string | null {
  const words = stripLiveChatMentionBoundary(name).split(/\s+/).filter(Boolean);
  return words.length > 0 ? `@${words.join(' ')}\u200b ` : null;
}

interface Range {
  readonly start: number;
  readonly end: number;
}

/**
 * What is really deleted when somebody deletes `range` of a text: a mention goes as a whole, with the space after it. Null
 * when it touches none, or takes exactly what was selected.
 */
export function deleteMentionsWhole(text: string, { start, end }: Range, isSelection: boolean): Range | null {
  for (const { 0: mention, index } of text.matchAll(kLiveChatMentionPattern)) {
    const after = index + mention.length;
    const stop = text[after] === ' ' ? after + 1 : after;
    if (stop <= start || index >= end) continue;
    if (!isSelection) return { start: index, end: stop };
    const whole = { start: Math.min(index, start), end: Math.max(stop, end) };
    return whole.start === start && whole.end === end ? null : whole;
  }
  return null;
}
