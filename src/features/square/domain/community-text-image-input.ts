/** Why a text can't become cards. */
export type CommunityTextImageInputError = 'empty' | 'tooLong' | 'controlCharacter';

type Normalized =
  | { readonly error: CommunityTextImageInputError; readonly text: null }
  | { readonly error: null; readonly text: string };

/** In characters as people count them. */
export const LONGEST_THOUGHT = 500;

const segmenter = new Intl.Segmenter();
const CONTROL = /(?!\n)\p{Cc}/u;
const BLANK = '[\\n \\u1680\\u2000-\\u2006\\u2008-\\u200a\\u2028\\u2029\\u205f\\u3000]+';
const BLANK_ENDS = new RegExp(`^${BLANK}|${BLANK}$`, 'g');

/** The characters of a text as people count them: an emoji is one, whatever it is made of. */
export function graphemesOf(text: string): string[] {
  return Array.from(segmenter.segment(text), ({ segment }) => segment);
}

/** What the service takes for a text to set on cards. */
export const CommunityTextImageInput = {
  graphemeCount: (text: string): number => graphemesOf(text).length,

  validate: (text: string): CommunityTextImageInputError | null =>
    CommunityTextImageInput.tryNormalize(text).error,

  tryNormalize(entered: string): Normalized {
    if (CommunityTextImageInput.graphemeCount(entered) > LONGEST_THOUGHT) return refuse('tooLong');
    const spaced = entered.replace(/\r\n?/g, '\n').replaceAll('\t', '    ');
    if (CONTROL.test(spaced)) return refuse('controlCharacter');
    const text = spaced.replace(BLANK_ENDS, '');
    return text ? { error: null, text } : refuse('empty');
  },
};

function refuse(error: CommunityTextImageInputError): Normalized {
  return { error, text: null };
}
