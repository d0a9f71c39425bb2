import type { ChatMessage } from './chat-message';

type Lines = readonly ChatMessage[];

interface Sources {
  readonly lines: Lines;
  readonly gifts: Lines;
  readonly tip: ChatMessage;
  readonly muted: ReadonlySet<string>;
}

/** All that the chat shows, the newest first. What was said before the user came stands above everything else. */
export function composeChat({ lines, gifts, tip, muted }: Sources): Lines {
  const isHeard = (line: ChatMessage) => !isMuted(line, muted);
  const live = lines.filter((line) => !line.isOlderEnterHistory && isHeard(line));
  const older = lines.filter((line) => line.isOlderEnterHistory && isHeard(line));
  return [...merge(merge(live, gifts.filter(isHeard)), [tip]), ...older];
}

/** By the sender, or for a line without one by its own id. */
export const isMuted = ({ senderId, id }: ChatMessage, muted: ReadonlySet<string>): boolean =>
  muted.size > 0 && muted.has(senderId?.trim() || id.trim());

/** Of two lines of the same moment the first list's is the newer one. */
function merge(first: Lines, second: Lines): Lines {
  const merged: ChatMessage[] = [];
  let at = 0;
  for (const line of first) {
    while (at < second.length && (second[at] as ChatMessage).createdAt > line.createdAt)
      merged.push(second[at++] as ChatMessage);
    merged.push(line);
  }
  return [...merged, ...second.slice(at)];
}
