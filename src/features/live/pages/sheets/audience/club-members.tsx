/*
 * Lists the members of the host's fan club who are online, each as an AudienceRow with a club tag.
 * The members, the club's name and its colour come from three separate sources, so rows can stand
 * there before name or colour is known, and defaults fill in until then.
 */
import { useEffect } from 'react';
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '@/shared/fan-club/live-fan-club-tag';
import { liveClubOnlineUsersProvider } from '../../../clubs/data/live-club-online-users';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { roomsClubProvider } from '../../../room/state/rooms-club';
import { useRoom } from '../../../room/state/use-room';
import { useInVisit } from '../../../room/visit/use-visit';
import { personOfMember } from '../room-person';
import { AudienceRow } from './audience-row';
import { PeopleList } from './people-list';

/** Those of the host's fan club who are here. */
export function ClubMembers() {
  const members = useHandle(liveClubOnlineUsersProvider);
  const { status, data = [] } = useWatch(liveClubOnlineUsersProvider);
  // The void keeps the promise from React, which would otherwise take the effect's return value
  // for a cleanup function.
  useEffect(() => void members.refreshSilentlyOnSheetOpen(), [members]);
  const anchorId = useRoom(anchorIdOf) ?? '';
  const { data: club } = useWatch(fanClubHomeProvider(anchorId));
  const themeColor = useInVisit(roomsClubProvider, (known) => known.color);
  // A name of nothing but spaces is trimmed to an empty text, which || replaces as well.
  const clubName = club?.clubName?.trim() || pick('真爱团', 'Fan Club');
  const color = HexColorParser.parse(themeColor, DEFAULT_FAN_CLUB_TAG_COLOR);
  return (
    <PeopleList
      isLoading={status === 'loading'}
      hasFailed={status === 'error'}
      empty={pick('暂无团成员～', 'No members yet~')}
      onRefresh={() => members.forceRefresh()}
    >
      {data.map((member) => {
        const level = member.clubLevel ?? 0;
        // Level 0 or a missing level gives false, which React draws as nothing; level 3 gives a
        // tag reading "3".
        const tag = level > 0 && (
          <LiveFanClubTag levelText={String(level)} clubName={clubName} color={color} />
        );
        // The key is taken after the conversion, since personOfMember may fill userId from uid.
        const person = personOfMember(member);
        return <AudienceRow key={person.userId} person={person} tag={tag} />;
      })}
    </PeopleList>
  );
}
