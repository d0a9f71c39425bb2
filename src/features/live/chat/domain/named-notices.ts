/**
 * What a phone tells the room by itself when its user comes, follows, shares, likes or renews: a text that begins with their
 * name. Every phone sends it in its own language, and in other words than these nobody hears it.
 */
import { pick } from '@/core/l10n/pick';

/** The first two are sent, in Chinese and English; the others are heard, too. */
const after = {
  arrival: ['来了', 'is here', '进入了直播间', 'entered the live room', 'arrived'],
  like: ['点赞了直播间', 'liked the live room'],
  follow: ['关注了主播', 'followed the host'],
  share: ['分享了直播间', 'shared the live room'],
} as const;
/** These are followed by the club's name. */
const renewed = ['续费了', 'renewed '] as const;

export type NamedNotice = keyof typeof after | 'renewal';

/** The text for a name. */
export function namedNotice(notice: keyof typeof after): (name: string) => string {
  const [zh, en] = after[notice];
  return (name) => pick(name + zh, `${name} ${en}`);
}

/** What a room hears when somebody shares it or follows its host. */
export const AppLocalizations = {
  live_user_shared_live_room: namedNotice('share'),
  live_user_followed_anchor: namedNotice('follow'),
};

export function renewalNotice(club: string): (name: string) => string {
  const [zh, en] = renewed;
  return (name) => pick(name + zh + club, `${name} ${en}${club}`);
}

/** Null for any other text, also for one that speaks of somebody else. */
export function namedNoticeOf(text: string, name: string | null): NamedNotice | null {
  const who = name?.trim();
  const said = text.trim();
  if (!who || !said.startsWith(who)) return null;
  const what = said.slice(who.length).trim();
  for (const [notice, ends] of Object.entries(after)) {
    if ((ends as readonly string[]).includes(what)) return notice as NamedNotice;
  }
  return renewed.some((start) => what.startsWith(start) && what.slice(start.length).trim())
    ? 'renewal'
    : null;
}

/** Whether a text tells of an arrival, whoever it is. It may have more parts, such as what the level brings. */
export const isMemberEnterSystemNotice = (text: string): boolean =>
  text
    .split(' · ')
    .map((part) => part.trim())
    .some((part) => !part.startsWith('+') && after.arrival.some((end) => part.endsWith(end)));
