/**
 * The measures of a fan-club tag, in units of a tag that is 14 high. They are estimated from the characters: a chat
 * draws a tag in nearly every line, and measuring text would lay the page out each time.
 */
export interface FanClubTagLayout {
  readonly width: number;
  /** Of the pill that holds the level, centred at 13. */
  readonly levelWidth: number;
  /** Where the room for the club's name begins. */
  readonly labelStart: number;
}

export function fanClubTagLayout(levelText: string, clubName: string): FanClubTagLayout {
  const levelWidth = Math.max(10, 5.2 + estimate(levelText, 3.4, 5.4));
  const labelStart = Math.max(17, 13 + levelWidth / 2 + 2);
  return { levelWidth, labelStart, width: Math.max(44, labelStart + estimate(clubName, 4.5, 8) + 5) };
}

/** Latin characters are narrow, all others wide. */
function estimate(text: string, narrow: number, wide: number): number {
  let width = 0;
  for (const character of text) width += (character.codePointAt(0) as number) < 256 ? narrow : wide;
  return width;
}
