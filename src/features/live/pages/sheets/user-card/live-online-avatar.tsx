/*
 * Draws the card of one person in the room from two sources: the person as the lists know them,
 * which is there at once, and their profile, which is loaded and mostly wins once it has come. Who
 * is looking at whom decides the rest: the host's card shows the fan club, one's own card has no
 * actions, and the moderation button appears only for those allowed to use it. Ways onward that
 * leave the card close it first, while moderation opens on top of it.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { sharedUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { roomKeepersProvider } from '../../../room/state/room-keepers';
import { useRoom } from '../../../room/state/use-room';
import { useInVisit } from '../../../room/visit/use-visit';
import { showLiveOnlineModerationActionsSheet } from '../moderation/show-live-online-moderation-actions-sheet';
import { OnlineSheetFrame } from '../online-sheet-frame';
import { PersonPicture } from '../person-picture';
import type { RoomPerson } from '../room-person';
import { CardActions } from './card-actions';
import { CardCounts } from './card-counts';
import { ClubEntry } from './club-entry';
import styles from './live-online-avatar.module.css';

/** Somebody of the room: who they are, and what the user can do about them. */
export function LiveOnlineAvatar({ person }: { readonly person: RoomPerson }) {
  const card = useScreen();
  const { userId } = person;
  const { status, data: profile } = useWatch(sharedUserProfileProvider(userId));
  // An unknown host matches nobody here, so the club entry stays away until the host is known.
  const isAnchor = useRoom(anchorIdOf) === userId;
  const isSelf = useWatch(currentUserIdProvider)?.trim() === userId;
  // The hook has to stand first in this chain. Behind isAnchor or isSelf it would be skipped in
  // some renders, and React needs the same hooks in the same order each time.
  const mayModerate = useMayModerate(person) && !isAnchor && !isSelf;

  // Uses || so that an empty nickname in the profile gives way to the one from the list.
  const name = profile?.nickName || person.nickName || '';
  // The first number that is not empty wins: the profile's prettyNo, the list's, then userNo. The
  // bare userId comes last and only after loading, since it would otherwise flash up and be
  // replaced. With "" in both prettyNo fields and userNo "5501", the card reads "ID: 5501".
  const number =
    profile?.prettyNo || person.prettyNo || profile?.userNo || (status === 'loading' ? null : userId);
  const bio = profile?.signature?.trim() || pick('这个人很懒还没有设置个性签名~', 'No bio yet.');
  const openProfile = async () => {
    // The profile is pushed on the page beneath, so coming back from it does not lead to this
    // card.
    const page = await card.closeAndGoOn();
    if (page) void AppRouteFacade.pushUserProfile(page, userId);
  };
  return (
    <div className={styles.card}>
      <OnlineSheetFrame>
        <MvScrollView className={styles.body}>
          <h2 className={styles.name}>
            <span>{name}</span>
            <MvGenderBadge gender={genderOfSex(profile?.sex) ?? person.gender} size={w(14)} />
          </h2>
          <p className={styles.number}>
            <MvUserLevelBadge level={person.level} />
            {number && `ID: ${number}`}
          </p>
          <p className={styles.bio}>{profile !== undefined && bio}</p>
          <CardCounts userId={userId} profile={profile} />
          {isAnchor && <ClubEntry anchorId={userId} />}
          {!isSelf && <CardActions userId={userId} name={name} />}
        </MvScrollView>
      </OnlineSheetFrame>
      <div className={styles.picture}>
        <PersonPicture
          url={profile?.avatarUrl || person.pic}
          name={name}
          size={w(75)}
          borderWidth={2}
          onTap={() => void openProfile()}
        />
      </div>
      {mayModerate && (
        <div className={styles.moderate}>
          <MvIconButton
            icon={MvSvgIcon.more}
            semanticLabel={pick('管理', 'Moderate')}
            onPressed={() => void showLiveOnlineModerationActionsSheet(card, person)}
          />
        </div>
      )}
    </div>
  );
}

/** The host may, and whoever keeps order for them, though not with their own kind. */
function useMayModerate({ userId }: RoomPerson): boolean {
  // All three hooks run before anything is decided, so their order stays the same whatever the
  // roles are.
  const isHost = useRoom(({ visit }) => visit?.role === 'anchor');
  const keepsOrder = useInVisit(ownStandingProvider, (own) => own.isSupervisor);
  const isKeeper = useInVisit(roomKeepersProvider, (keepers) => keepers.has(userId));
  // A helper may act on an ordinary viewer but not on another helper, while the host may act on
  // both. That nobody acts on the host or on themselves is seen to by the caller, not here.
  return isHost || (keepsOrder && !isKeeper);
}

/** A home page says it in one of two ways. */
function genderOfSex(sex: string | null | undefined): 1 | 2 | null {
  // "1" and "M" give 1, "0" and "F" give 2. Anything else gives null, upon which the card falls
  // back to the gender from the list.
  if (sex === '1' || sex === 'M') return 1;
  return sex === '0' || sex === 'F' ? 2 : null;
}
