/** How long a text of the public chat may be: an emoji counts for two, whatever it is made of. */
const PICTURE = String.raw`\p{Extended_Pictographic}(?:\uFE0F|\p{Emoji_Modifier})*`;
const EMOJI = String.raw`${PICTURE}(?:\u200D${PICTURE})*|\p{Regional_Indicator}{2}`;
const UNITS = new RegExp(`${EMOJI}|.`, 'gsu');
const ONE_EMOJI = new RegExp(`^(?:${EMOJI})$`, 'u');

const LONGEST = 50;

export const LiveChatInputLength = {
  isEmojiGrapheme: (unit: string): boolean => ONE_EMOJI.test(unit),

  /** As much of the text as may be sent, without a broken emoji at its end. */
  truncate(text: string): string {
    let length = 0;
    let end = 0;
    for (const [unit] of text.matchAll(UNITS)) {
      length += LiveChatInputLength.isEmojiGrapheme(unit) ? 2 : 1;
      if (length > LONGEST) break;
      end += unit.length;
    }
    return text.slice(0, end);
  },
};
