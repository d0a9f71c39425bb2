/*
 * Answers what the app asks about chats of two people: whether one may write, how the two stand to
 * each other, what their channel is called, and the clearing of a conversation. Most requests name
 * the other person and go through `otherIn`; the batch request names channels instead, which
 * `personIn` turns back into people. A channel's name is computed from the person's id alone, so
 * creating one stores nothing. The last endpoint fills a conversation with made-up talk.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post } from '../../endpoint';
import { objectionTo } from '../../messaging/ordinary-talk';
import { levelPicture } from '../../pictures/level-picture';
import { follows } from '../../world/community/follows';
import { chatTexts } from '../../world/messaging/chat-texts';
import { conversations, textPayload } from '../../world/messaging/conversations';
import { accounts } from '../../world/people/accounts';
import { anchorLevelOf } from '../../world/people/levels';
import { type Person, people } from '../../world/people/people';
import { relations } from '../../world/people/relations';
import { personRecord } from '../live/live-room-record';

/** What the service calls the conversation with a person, whoever asks. */
export const channelWith = (personId: string): string => `0_${personId}`;

/** The person at the end of a channel's name; an environment may stand before it. */
export const personIn = (channelId: string): string => /(?:^|_)0_(\d+)$/.exec(channelId)?.[1] ?? '';

const MOST_TALK = 20_000;
/**
 * The distance between two made-up lines. The full 20,000 lines reach back 800,000 seconds, a
 * little over nine days.
 */
const TALK_STEP_MS = 40_000;

/**
 * Compares the objects, not the ids, so it relies on the call's user being the same object that
 * `people` holds.
 */
function otherIn({ world, user, body }: Call<Person>): Person {
  const other = world.get(people).get(body.string('targetUserId'));
  if (!other) throw new BusinessError('404', '用户不存在');
  if (other === user) throw new BusinessError('400', '不能和自己聊天');
  return other;
}

/** How the caller and one other stand to each other. */
function relationTo({ world, user }: Call<Person>, otherId: string) {
  const [friends, decided] = [world.get(follows), world.get(relations)];
  // The order of the ids is the direction: first who follows, then who is followed. Blocking below
  // is read both ways too, but muting and the remark only from the caller's side.
  const [following, followedBy] = [friends.has(user.id, otherId), friends.has(otherId, user.id)];
  return {
    following,
    followedBy,
    mutualFollowing: following && followedBy,
    blockedByMe: decided.hasBlocked(user.id, otherId),
    blockedMe: decided.hasBlocked(otherId, user.id),
    muted: decided.hasMuted(user.id, otherId),
    remark: decided.remarkOn(user.id, otherId),
  };
}

/** Chats of two people. */
export const imPrivate: Family = {
  digits: ['targetUserId'],
  endpoints: [
    post('/p/im/private/message/check', 'user', (call) => {
      // `allowed` is derived from the reason, so the two can't contradict each other.
      const failureReason = objectionTo(call.world, call.user.id, otherIn(call).id);
      return { allowed: failureReason === '', failureReason };
    }),
    post('/p/im/private/user-relation/overview', 'user', (call) => relationTo(call, otherIn(call).id)),
    post('/p/im/private/user-relation/overview/batch', 'user', (call) => {
      const { world, body } = call;
      const channelIds = body.value('channelIds');
      // Anything but an array counts as an empty list, so the answer is empty instead of an error.
      return (Array.isArray(channelIds) ? channelIds : []).flatMap((channelId) => {
        // Both "0_42" and "dev_0_42" lead to person 42. A name that leads to nobody is skipped, so
        // the answer may be shorter than the request; the echoed `channelId` tells which entry is
        // whose.
        const person = world.get(people).get(personIn(String(channelId)));
        if (!person) return [];
        return {
          ...personRecord(world, person),
          ...relationTo(call, person.id),
          channelId,
          targetUserId: person.id,
          avatarUrl: person.avatar,
          leverlUrl: levelPicture.path('user-icon', person.level),
          anchorLevel: anchorLevelOf(world, person.id)?.level ?? 0,
          status: world.get(accounts).statusOf(person.id),
          failureReason: '',
        };
      });
    }),
    post('/p/im/private/channel/create', 'user', (call) => {
      // Checks that the other exists and isn't the caller; asking again gives the same name.
      const { id } = otherIn(call);
      return { channelType: 1, targetUserId: id, channelId: channelWith(id) };
    }),
    /** For the caller only; the other keeps what was said. */
    post('/p/im/private/conversation/clear', 'user', (call) => {
      const { world, user } = call;
      const conversation = world.get(conversations).find(user.id, otherIn(call).id);
      // Sets a mark and deletes nothing: the number of the newest message, kept under the caller's
      // id. A conversation without messages gets 0, and a missing one is left alone.
      conversation?.cleared.set(user.id, conversation.messages.at(-1)?.seq ?? 0);
    }),
    /** For the workbench and for measurements: the first two accounts have said a lot to each other. */
    post('/dev/chats/talk', 'anybody', ({ world, body }) => {
      const [one, other] = world.get(accounts).everything();
      // Held between 0 and the maximum: -5 becomes 0, and 30,000 becomes 20,000.
      const count = Math.min(Math.max(body.intValue('count'), 0), MOST_TALK);
      if (!one || !other) return;
      for (let line = 0; line < count; line++) {
        // Every third line, beginning with the first, is the second account's; the two between are
        // the first's.
        const [from, to] = line % 3 ? [one, other] : [other, one];
        const text = chatTexts[line % chatTexts.length]?.[line % 2] ?? '';
        // Counts back from now, so the lines come in order of time and all lie in the past: of
        // three, the first is 120 seconds old and the last 40.
        const at = clock.now() - (count - line) * TALK_STEP_MS;
        world
          .get(conversations)
          .say(from.personId, to.personId, textPayload(`${line + 1} ${text}`, 'private'), at);
      }
    }),
  ],
};
