/*
 * Tells a person of customer service's answer if it is still unread three seconds after it was
 * spoken. Each `serviceSpoke` sets that person's timer in `waiting`; when it runs out, `look`
 * judges the conversation as it stands then and tells `serviceUnheard` with the words of the last
 * message.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import { happenings } from '../world/happenings';
import { CUSTOMER_SERVICE, conversations, unreadBy } from '../world/messaging/conversations';
import type { Running } from './running';

/** Who has the conversation open has read an answer by then. */
const PATIENCE_MS = 3000;

/** Whoever has asked customer service and gone on is told that there is an answer. */
export const unheardService: Running = {
  begin({ world }) {
    const waiting = new Map<string, Cancel>();
    const look = (personId: string) => {
      waiting.delete(personId);
      const conversation = world.get(conversations).find(personId, CUSTOMER_SERVICE);
      const last = conversation?.messages.at(-1);
      if (!conversation || !last || unreadBy(conversation, personId) === 0) return;
      const text = wordsOf(last.payload);
      world.get(happenings).tell('serviceUnheard', { personId, text });
    };
    const end = world.get(happenings).hear({
      serviceSpoke(personId) {
        // A further answer starts the wait anew: spoken at 0 and 2000 ms, both are looked at once,
        // at 5000 ms.
        waiting.get(personId)?.();
        waiting.set(
          personId,
          clock.after(PATIENCE_MS, () => look(personId)),
        );
      },
    });
    return () => {
      end();
      for (const cancel of waiting.values()) cancel();
    };
  },
};

function wordsOf(payload: string): string {
  const message = ImMessageProtocolCodec.parse(payload);
  if (message.kind === 'image') return '[图片]';
  // Other kinds give their fallback, or an empty text without one.
  return message.kind === 'text' ? message.text : (message.fallback ?? '');
}
