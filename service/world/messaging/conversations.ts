import { clock } from '@/core/async/clock';
import { follows } from '../community/follows';
import type { Ids } from '../ids';
import { people } from '../people/people';
import { worldPart } from '../world';
import { chatTexts } from './chat-texts';

/** Whoever answers for the platform, as one side of a conversation. */
export const CUSTOMER_SERVICE = 'customer_service';

export interface ChatMessage {
  id: string;
  /** Counts the messages of its conversation. */
  seq: number;
  fromId: string;
  at: number;
  /** As it goes through the messaging cloud. */
  payload: string;
}

export interface Conversation {
  /** Two people, or one and customer service. */
  between: readonly [string, string];
  messages: ChatMessage[];
  /** Up to which message each has read, and up to which they have cleared it away. */
  read: Map<string, number>;
  cleared: Map<string, number>;
  /** Single messages that each has deleted for themselves, by id. */
  deleted: Map<string, Set<string>>;
}

/** A text as the app writes it. */
export const textPayload = (text: string, scene: 'private' | 'customer_service') =>
  JSON.stringify({ v: 1, type: 'text', body: { text }, fallback: text, scene });

export class Conversations {
  private readonly all = new Map<string, Conversation>();

  constructor(private readonly ids: Ids) {}

  find(oneId: string, otherId: string): Conversation | null {
    return this.all.get(nameOf(oneId, otherId)) ?? null;
  }

  between(oneId: string, otherId: string): Conversation {
    const found = this.find(oneId, otherId);
    const conversation = found ?? {
      between: [oneId, otherId],
      messages: [],
      read: new Map(),
      cleared: new Map(),
      deleted: new Map(),
    };
    this.all.set(nameOf(oneId, otherId), conversation);
    return conversation;
  }

  /** Those in which somebody still has messages, the last one first. */
  of(personId: string): readonly Conversation[] {
    return [...this.all.values()]
      .filter((one) => one.between.includes(personId) && seenBy(one, personId).length > 0)
      .sort((a, b) => (b.messages.at(-1)?.at ?? 0) - (a.messages.at(-1)?.at ?? 0));
  }

  say(fromId: string, toId: string, payload: string, at = clock.now()): ChatMessage {
    const conversation = this.between(fromId, toId);
    const seq = (conversation.messages.at(-1)?.seq ?? 0) + 1;
    const message = { id: this.ids.next(), seq, fromId, at, payload };
    conversation.messages.push(message);
    conversation.read.set(fromId, seq);
    return message;
  }
}

const nameOf = (oneId: string, otherId: string) => [oneId, otherId].sort().join('/');

export const otherIn = ({ between: [one, other] }: Conversation, personId: string): string =>
  one === personId ? other : one;

/** What somebody hasn't cleared away. */
export const seenBy = (
  { messages, cleared, deleted }: Conversation,
  personId: string,
): readonly ChatMessage[] =>
  messages.filter(({ seq, id }) => seq > (cleared.get(personId) ?? 0) && !deleted.get(personId)?.has(id));

export const unreadBy = (conversation: Conversation, personId: string): number =>
  seenBy(conversation, personId).filter(
    ({ seq, fromId }) => fromId !== personId && seq > (conversation.read.get(personId) ?? 0),
  ).length;

/** Friends have talked in the last days, and nobody about the same things with two of them. */
export const conversations = worldPart('conversations', ({ world, random, ids }) => {
  const all = new Conversations(ids);
  const talks = new Map<string, readonly (readonly string[])[]>();
  const friends = world.get(follows);
  for (const personId of world.get(people).keys()) {
    const mutual = friends.followedBy(personId).filter(([id]) => friends.has(id, personId));
    for (const [friendId] of mutual.slice(0, random.int(1, 6))) {
      if (all.find(personId, friendId)) continue;
      let at = world.birth - random.int(10, 9 * 24 * 60) * 60_000;
      const had = [personId, friendId].flatMap((id) => talks.get(id) ?? []);
      const talk = random.shuffled(chatTexts).find((one) => !had.includes(one)) ?? random.pick(chatTexts);
      for (const id of [personId, friendId]) talks.set(id, [...(talks.get(id) ?? []), talk]);
      for (const [line, text] of talk.entries()) {
        const [from, to] = line % 2 ? [friendId, personId] : [personId, friendId];
        all.say(from, to, textPayload(text, 'private'), at);
        at = Math.min(at + random.int(8, 400) * 1_000, world.birth);
      }
    }
  }
  return all;
});
