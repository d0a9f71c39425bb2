/*
 * Lists the moderators of the anchor's room, filters them by name or number and dismisses them.
 * Body turns the state of the provider into one of four views: error, loading, no room, or the
 * people. People then holds the search and the removal. A removal changes the controller's state,
 * which comes back down as new props, so the list isn't kept a second time here.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { LiveSupervisorVo } from '@/core/network/api/live/live-audience-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import styles from './moderation-page.module.css';
import { liveRoomModeratorsProvider, type Moderators, moderatorsFound } from './moderators';
import { PersonRow } from './person-row';

/** Who keeps order in the anchor's room. They are named in the room itself, and dismissed here. */
export function LiveRoomSupervisorSettingsPage() {
  return <MvAppScaffold title={pick('房管设置', 'Room manager')} body={<Body />} />;
}

function Body() {
  const container = useContainer();
  const { status, data } = useWatch(liveRoomModeratorsProvider);
  // The error is looked at before the data, so a failed load shows the retry and not an endless
  // spinner. Retrying invalidates the provider, which makes it load again.
  if (status === 'error')
    return (
      <MvStateView
        state="error"
        message={pick('加载失败，请稍后重试', 'Failed to load. Please try again.')}
        onAction={() => container.invalidate(liveRoomModeratorsProvider)}
      />
    );
  if (!data) return <MvStateView state="loading" message="" />;
  // A null roomId is a successful answer: the anchor has no room, so there is nobody to list and
  // nothing to retry.
  if (!data.roomId)
    return (
      <EmptyView
        message={pick(
          '暂无直播间，请先完成直播间设置后再管理房管。',
          'No live room yet. Set up your room before managing moderators.',
        )}
      />
    );
  return <People {...data} />;
}

/**
 * Mounted only while there is data with a room. When Body shows one of its other views instead,
 * the typed text and the keyword are lost.
 */
function People({ people }: Moderators) {
  const screen = useScreen();
  const container = useContainer();
  // Made in the initialiser so that one controller lasts for all renders; a new one would drop
  // what has been typed.
  const [text] = useState(() => new TextEditingController());
  // Kept apart from the text in the input: the list is filtered by the last search that was
  // submitted, not at every keystroke.
  const [keyword, setKeyword] = useState('');
  // Worked out anew from the props at each render, so somebody who was removed also leaves a
  // filtered list, and the count in the heading is that of the matches.
  const found = moderatorsFound(people, keyword);
  const search = () => setKeyword(text.text);

  const remove = async (person: LiveSupervisorVo) => {
    const isMeant = await MvDialog.show(screen, pick('移除房管', 'Remove moderator'), {
      variant: 'gradient',
      message: pick('确定将该用户从房管中移除吗？', 'Remove this user from room moderators?'),
    });
    // Both are needed: a yes from the dialog, and a page that is still there to act for.
    if (!isMeant || !screen.isShown) return;
    // When this rejects, no success is told, and the row's button gets the error.
    await container.handle(liveRoomModeratorsProvider).remove(person);
    if (screen.isShown) MvToast.show(screen, pick('已移除', 'Removed'));
  };

  return (
    <div className={styles.body}>
      <div className={styles.search}>
        <MvInput
          controller={text}
          placeholder={pick('搜索用户昵称或ID', 'Search by nickname or user ID')}
          textInputAction="search"
          onSubmitted={search}
          contentPadding="8px 12px"
        />
        <MvButton size="small" label={pick('搜索', 'Search')} onPressed={search} />
      </div>
      <h2 className={styles.heading}>{pick(`房管列表（${found.length}）`, `Managers (${found.length})`)}</h2>
      <div className={styles.list}>
        <MvListView
          items={found}
          itemKey={({ userId }) => userId}
          itemBuilder={(person) => (
            <PersonRow name={person.nickName} pic={person.pic} onRemove={() => remove(person)} />
          )}
          separator={<MvDivider thickness={1} />}
          hasMore={false}
          loading={false}
          emptyView={
            <EmptyView
              message={pick(
                '暂未添加房管，可在直播在线观众列表中添加',
                'No moderators added yet. Add from the live online viewers list.',
              )}
            />
          }
        />
      </div>
    </div>
  );
}
