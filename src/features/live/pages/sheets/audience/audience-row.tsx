/*
 * Draws one person of a list as a row: picture, name, gender, level and whatever tag the list
 * hands in. The moderator mark comes from the visit's keepers and not from the person, so the
 * lists need not say who keeps order. A tap on the picture closes the surrounding sheet first and
 * then opens the person's card on the page which that closing hands back.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useScreen } from '@/router/use-screen';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { w } from '@/uikit/foundation/design-units';
import { roomKeepersProvider } from '../../../room/state/room-keepers';
import { useInVisit } from '../../../room/visit/use-visit';
import { PersonPicture } from '../person-picture';
import type { RoomPerson } from '../room-person';
import { showLiveOnlineAvatarSheet } from '../user-card/show-live-online-avatar-sheet';
import styles from './audience-list.module.css';

/** Somebody in the room. Their picture leads to their card, which takes the sheet's place. */
export function AudienceRow({ person, tag }: { readonly person: RoomPerson; readonly tag?: ReactNode }) {
  const sheet = useScreen();
  const { userId, nickName, pic, gender, level } = person;
  const isKeeper = useInVisit(roomKeepersProvider, (keepers) => keepers.has(userId));
  const open = async () => {
    Log.i(`[LiveOnlineAudienceSheet] 点击在线观众头像 userId=${userId} nickname=${nickName}`);
    // The card cannot open on a sheet that is going away, so it opens on the page returned here.
    // Without such a page nothing opens and a warning is logged.
    const page = await sheet.closeAndGoOn();
    if (page) void showLiveOnlineAvatarSheet(page, person);
    else Log.w('[LiveOnlineAudienceSheet] 宿主上下文已销毁，取消打开用户资料弹层');
  };
  return (
    <div className={styles.row}>
      <PersonPicture url={pic} name={nickName} size={w(44)} onTap={() => void open()} />
      <div className={styles.about}>
        <div className={styles.line}>
          <span className={styles.name}>{nickName}</span>
          <MvGenderBadge gender={gender} />
        </div>
        <div className={styles.line}>
          {isKeeper && <span className={styles.moderator}>{pick('管', 'Mod')}</span>}
          <MvUserLevelBadge level={level} />
          {tag}
        </div>
      </div>
    </div>
  );
}
