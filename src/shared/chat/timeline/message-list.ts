import { compareNewestFirst, type TimelineMessage } from './timeline-message';

/** Messages in the order in which they were said, the newest first, each of them once. */
export class MessageList<M extends TimelineMessage> {
  /** Another list after each change. */
  all: readonly M[] = [];
  private readonly byId = new Map<string, M>();

  find(id: string): M | undefined {
    return this.byId.get(id);
  }

  /** Adds messages, or puts them in the place of those that have their ids. */
  put(messages: readonly M[]): void {
    const fresh = new Map<string, M>();
    for (const message of messages) {
      const known = fresh.get(message.id) ?? this.byId.get(message.id);
      if (!known || !isLaterCopy(message, known)) fresh.set(message.id, message);
    }
    if (fresh.size === 0) return;
    const rest = this.all.filter(({ id }) => !fresh.has(id));
    const added = [...fresh.values()].sort(compareNewestFirst);
    for (const message of added) this.byId.set(message.id, message);
    this.all = merged(rest, added);
  }

  remove(ids: Iterable<string>): void {
    const count = this.byId.size;
    for (const id of ids) this.byId.delete(id);
    if (this.byId.size < count) this.all = this.all.filter(({ id }) => this.byId.has(id));
  }
}

/** Sent twice after a cut: the first copy is the message, on both sides, and nothing that comes later rewrites it. */
function isLaterCopy(message: TimelineMessage, known: TimelineMessage): boolean {
  const isOther = known.cloudId !== null && known.cloudId !== message.cloudId;
  return isOther && (message.cloudId === null || message.seq > known.seq);
}

function merged<M extends TimelineMessage>(a: readonly M[], b: readonly M[]): readonly M[] {
  const all: M[] = [];
  let [i, j] = [0, 0];
  while (i < a.length && j < b.length) {
    const isNext = compareNewestFirst(a[i] as M, b[j] as M) <= 0;
    all.push((isNext ? a[i++] : b[j++]) as M);
  }
  return all.concat(a.slice(i), b.slice(j));
}
