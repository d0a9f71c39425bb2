import type { TimelineMessage } from './timeline-message';

/** Messages that are drawn, and left undrawn, together. */
export interface MessageBlock<M> {
  readonly key: string;
  /** In the order in which they were said. */
  readonly messages: readonly M[];
}

const SIZE = 12;

/**
 * Cuts a timeline, the newest first, into blocks that stay the same while messages come at either end: their numbers say
 * where they belong. One without a number belongs to those before it.
 */
export function inBlocks<M extends TimelineMessage>(messages: readonly M[]): readonly MessageBlock<M>[] {
  const blocks: { key: string; messages: M[] }[] = [];
  const seen = new Map<number, number>();
  let current = -1;
  for (const message of messages.toReversed()) {
    const number = message.seq > 0 ? Math.floor(message.seq / SIZE) : current;
    const last = blocks.at(-1);
    if (last && number === current) last.messages.push(message);
    else {
      const times = (seen.get(number) ?? 0) + 1;
      seen.set(number, times);
      blocks.push({ key: `${number}/${times}`, messages: [message] });
    }
    current = number;
  }
  return blocks;
}
