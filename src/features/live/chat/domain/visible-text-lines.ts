import type { ChatMessage } from './chat-message';
import { isWelcomeTip } from './welcome-tip';

/** A viewer's chat is always so high. */
export const FEWEST_TEXT_LINES = 12;
const MOST = 24;
const LETTERS_A_LINE = 22;
/** What a bubble's edge and the gap beneath it add. */
const EDGE = 6 / 14;

/** How many lines of text high an anchor's chat is: it grows with what is said. */
export function visibleTextLines(lines: readonly ChatMessage[]): number {
  let sum = 0;
  for (const line of lines) {
    const rows = Math.ceil(line.text.trim().length / LETTERS_A_LINE);
    sum += Math.min(Math.max(rows, 1), isWelcomeTip(line) ? 64 : 2) + EDGE;
    if (sum >= MOST) return MOST;
  }
  return Math.max(FEWEST_TEXT_LINES, Math.ceil(sum));
}
