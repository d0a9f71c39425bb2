import { fanClubs } from '../../world/live/fan-clubs';
import { givenBy, sentGifts } from '../../world/live/gifts';
import { people } from '../../world/people/people';
import type { World } from '../../world/world';
import { membersOf } from '../fan-club/fan-club-record';

/** What an anchor's page says of those who stand by them: the club, who is closest in it, and who has given most. */
export function rankTopsOf(world: World, anchorId: string) {
  const club = world.get(fanClubs).of(anchorId);
  const [closest] = club ? membersOf(club).sort((a, b) => b.growth - a.growth) : [];
  const given = givenBy(world.get(sentGifts), (sent) => sent.anchorId === anchorId);
  const [giver] = [...given].sort(([, a], [, b]) => b - a);
  const top = (id: string | undefined) => {
    const person = id ? world.get(people).get(id) : undefined;
    return person ? { userId: person.id, nickName: person.nickName, avatarUrl: person.avatar } : null;
  };
  return {
    fanClubName: club?.name ?? null,
    intimacyRankTop: top(closest?.personId),
    contributionRankTop: top(giver?.[0]),
  };
}
