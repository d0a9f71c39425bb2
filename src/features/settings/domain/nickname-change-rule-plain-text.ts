const entities: readonly (readonly [name: RegExp, text: string])[] = [
  [/&middot;/g, '·'],
  [/&nbsp;/g, ' '],
  [/&amp;/g, '&'],
  [/&lt;/g, '<'],
  [/&gt;/g, '>'],
  [/&quot;/g, '"'],
  [/&#39;|&#x27;/g, "'"],
];
const LAST_CHARACTER = 0x10ffff;

/** The lines of a short document, without its headings: it stands under a title of the app's. */
export function nicknameChangeRulePlainText(html: string): string {
  const text = html
    .trim()
    .replace(/<h[1-6][^>]*>[\s\S]*?<\/h[1-6]>/gi, '')
    .replace(/<br\s*\/?>/gi, '\n')
    .replace(/<\/p\s*>/gi, '\n')
    .replace(/<[^>]+>/g, '');
  return entities
    .reduce((plain, [name, character]) => plain.replace(name, character), text)
    .replace(/&#(\d+);/g, (reference, code) =>
      Number(code) <= LAST_CHARACTER ? String.fromCodePoint(Number(code)) : reference,
    )
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
    .join('\n');
}
