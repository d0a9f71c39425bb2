/*
 * Shows which privileges a user's level unlocks, each with a small preview. The profile and the
 * list of level badges are watched, so the previews follow both. Every privilege is drawn, and
 * those above the given level only get the locked style. The level itself comes from the caller,
 * not from the watched profile.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { scoreLevelListProvider } from '@/shared/badges/level-lists';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { h, w } from '@/uikit/foundation/design-units';
import { displayName } from './grade-progress-summary';
import styles from './user-privileges.module.css';

/** What levels unlock, with a look at it. */
export function UserPrivileges({ level }: { readonly level: number }) {
  const me = useWatch(currentUserProfileProvider);
  // Until the list has data it counts as empty, and the previews show plain "Lv." text.
  const levels = useWatch(scoreLevelListProvider, ({ data }) => data ?? []);
  // The last entry with a picture wins when a level is listed more than once; entries with a blank
  // picture are passed over.
  const iconOf = (wanted: number) => levels.findLast((one) => one.level === wanted && one.img?.trim())?.img;
  const badge = (wanted: number, width: number, height: number): ReactNode => {
    const icon = iconOf(wanted)?.trim();
    return icon ? (
      <MvNetImage url={icon} width={w(width)} height={h(height)} fit="contain" />
    ) : (
      <b className={styles.plain}>Lv.{wanted}</b>
    );
  };
  const items = [
    {
      requiredLevel: 1,
      title: pick('等级标识', 'Level badge'),
      description: pick('在评论区展示等级标识', 'Show your level badge in comments'),
      preview: badge(1, 34, 20),
    },
    {
      requiredLevel: 10,
      title: pick('直播间进场标识', 'Room entry badge'),
      description: pick('进入直播间展示等级标签', 'Show level and entry notice when joining a room'),
      preview: (
        <>
          {badge(10, 24, 14)}
          <span>{displayName(me)}</span>
          <em>{pick('进入了直播间', 'joined the live room')}</em>
        </>
      ),
    },
  ];
  // Uses the same bound as the locked style below: level 1 unlocks one, level 10 both, and level 0
  // none, which reads "0 privileges unlocked".
  const unlocked = items.filter(({ requiredLevel }) => requiredLevel <= level).length;
  return (
    <div className={styles.privileges}>
      <p>
        {pick(
          `已解锁${unlocked}项特权`,
          unlocked === 1 ? '1 privilege unlocked' : `${unlocked} privileges unlocked`,
        )}
      </p>
      {items.map(({ requiredLevel, title, description, preview }) => (
        <article key={requiredLevel} className={level < requiredLevel ? styles.locked : undefined}>
          <span className={styles.badge}>Lv.{requiredLevel}</span>
          <div className={styles.words}>
            <h3>{title}</h3>
            <small>{description}</small>
          </div>
          <div className={styles.preview}>{preview}</div>
        </article>
      ))}
    </div>
  );
}
