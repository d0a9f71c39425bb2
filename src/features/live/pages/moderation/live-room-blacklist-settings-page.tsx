/*
 * Shows the people shut out of the anchor's room as a paged list and lets the anchor remove them
 * after a question. The list, its paging and the removal belong to the controller behind
 * liveRoomBlacklistProvider; the page only watches its items. A row's button waits for the promise
 * of lift, from the question to the service's answer.
 */
import { pick } from '@/core/l10n/pick';
import type { LivePunishRecordVo } from '@/core/network/api/live/live-audience-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { liveRoomBlacklistProvider } from './blacklist';
import styles from './moderation-page.module.css';
import { PersonRow } from './person-row';

/** Whom the anchor has shut out for good, and the way back for them. */
export function LiveRoomBlacklistSettingsPage() {
  return <MvAppScaffold title={pick('黑名单设置', 'Blacklist')} body={<Body />} />;
}

function Body() {
  const screen = useScreen();
  const container = useContainer();
  // Counts the people read so far, not the total at the service: with one page of 10 read out of
  // 25 the heading says 10.
  const { length } = useWatch(liveRoomBlacklistProvider, ({ items }) => items);

  const lift = async (person: LivePunishRecordVo) => {
    const isMeant = await MvDialog.show(screen, pick('解除拉黑', 'Unblock user'), {
      variant: 'gradient',
      message: pick('确定将该用户从黑名单中移除吗？', 'Remove this user from the blacklist?'),
    });
    // The page may have gone while the question stood open. Nothing is lifted then, even after a
    // yes.
    if (!isMeant || !screen.isShown) return;
    // A failure rejects here, so the toast below is skipped and the error goes on to the row's
    // button.
    await container.handle(liveRoomBlacklistProvider).lift(person);
    if (screen.isShown) MvToast.show(screen, pick('已解除拉黑', 'Unblocked'));
  };

  return (
    <div className={styles.body}>
      <h2 className={styles.heading}>{pick(`黑名单列表（${length}）`, `Blacklist (${length})`)}</h2>
      <div className={styles.list}>
        <MvPagedList
          list={liveRoomBlacklistProvider}
          itemKey={({ id }) => id}
          itemBuilder={(person) => (
            <PersonRow name={person.nickName} pic={person.pic} onRemove={() => lift(person)} />
          )}
          separator={<MvDivider thickness={1} />}
          emptyView={<EmptyView message={pick('暂无黑名单用户', 'No blacklisted users')} />}
        />
      </div>
    </div>
  );
}
