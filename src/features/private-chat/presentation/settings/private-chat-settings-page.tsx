/*
 * Shows the settings of one private chat: remark, mute, block, report and clearing of the history.
 * State is read from the chat's provider and changes go out through that provider's handle, so the
 * page keeps no copy of its own beyond what a switch is waiting for. Changes run through
 * `attempt`, which turns a failure into a log entry and a toast. Dialogs and requests can outlast
 * the page, so `screen.isShown` is checked again after waiting and before the next step.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { CommunityFollowAction } from '@/shared/community/follows/community-follow-action';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { displayNameOf } from '@/shared/private-chat/private-chat-session-profile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvTile } from '@/uikit/data-display/tile/mv-tile';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { w } from '@/uikit/foundation/design-units';
import { mvAccent, mvColor } from '@/uikit/foundation/theme/mv-theme';
import { type PrivateChatArgs, privateChatProvider } from '../chat/private-chat-notifier';
import { PrivateChatGate } from '../private-chat-gate';
import { showPrivateChatUserReportSheet } from '../show-private-chat-user-report-sheet';
import { showPrivateChatRemarkDialog } from './private-chat-remark-dialog';
import styles from './private-chat-settings-page.module.css';
import { useWantedSwitch } from './use-wanted-switch';

const card = { margin: '0 0 16px', borderRadius: 12, backgroundColor: '#ffffff' };
const row = { padding: '12px 16px', minHeight: 44 };

/** What the user decides about one chat, and about who is on the other side. */
export function PrivateChatSettingsPage({ params }: PageProps<PrivateChatArgs>) {
  // The settings are a component of their own so that their hooks, and with them the subscription
  // to the chat, run only when the gate renders its children.
  return (
    <PrivateChatGate>
      <PrivateChatSettings {...params} />
    </PrivateChatGate>
  );
}

function PrivateChatSettings(args: PrivateChatArgs) {
  const screen = useScreen();
  const provider = privateChatProvider(args);
  const chat = useHandle(provider);
  const peer = useWatch(provider);
  const { targetUserId, muted, blockedByMe, remark } = peer;
  // The user id stands in when the display name is empty, so the heading and the block question
  // have something to show.
  const name = displayNameOf(peer) || targetUserId;

  /** Answers whether the service took it. */
  const attempt = async (action: Promise<void>): Promise<boolean> => {
    // The action has already been started by the caller; what is caught here is its rejection, so
    // callers get a boolean and need no `try` of their own.
    try {
      await action;
      // False also after a success if the page has gone meanwhile. Callers can therefore show
      // their toast on true without another check.
      return screen.isShown;
    } catch (error) {
      // Logged before the check for the page, so that a failure leaves a trace even when nobody is
      // there to see the toast.
      Log.e('[PrivateChatSettings] 操作失败', error);
      // Missing words become '', so that null and an empty message both lead to the general text
      // below.
      const words = userWordsOf(error) ?? '';
      if (screen.isShown)
        MvToast.show(screen, words || pick('操作失败，请稍后重试', 'Action failed. Please try again.'), {
          type: 'error',
        });
      return false;
    }
  };
  const confirm = (title: string, message: string) =>
    MvModal.showConfirm(screen, message, { title, preset: 'splitAction' });

  const [, editRemark] = useOneAtATime(async () => {
    const text = await showPrivateChatRemarkDialog(screen, remark);
    // The order matters: a cancelled dialog (undefined) or a page that has gone stops here before
    // anything is sent. An empty string goes on, because that is how a remark is cleared.
    if (text === undefined || !screen.isShown || !(await attempt(chat.saveRemark(text)))) return;
    // Trimmed only to choose the toast: a text of two spaces is sent as it is, but reported as
    // cleared.
    const isSet = text.trim() !== '';
    MvToast.show(screen, isSet ? pick('备注已保存', 'Remark saved') : pick('备注已清除', 'Remark cleared'));
  });
  // `attempt` resolves even on failure, and the hook ignores its answer: when it ends, the switch
  // goes back to showing `muted`. The provider should thus hold the new value by the time
  // `setMuted` ends, or the switch would briefly jump back.
  const [isMuted, setMuted] = useWantedSwitch(muted, (isWanted) => attempt(chat.setMuted(isWanted)));
  const [isBlocked, setBlocked] = useWantedSwitch(blockedByMe, (isWanted) =>
    attempt(chat.setBlocked(isWanted)),
  );
  // Starts from the stored value rather than the shown one. They differ only while a change is
  // under way, and taps do nothing then.
  const toggleMute = () => void setMuted(!muted);
  // This guard also spans the question to the user, which the one inside `setBlocked` doesn't, so
  // a second tap can't open a second question.
  const [, toggleBlock] = useOneAtATime(async () => {
    const title = pick(`将“${name}”拉黑`, `Block "${name}"`);
    const message = pick(
      '对方将无法查看你的笔记，也无法与你互动。对方不会收到被拉黑的通知。',
      'They will no longer be able to view your posts or interact with you. They will not be notified.',
    );
    // Only blocking asks first; unblocking goes straight through. `blockedByMe` is fixed for the
    // whole run, so an update that arrives during the question can't turn a confirmed block into
    // an unblock.
    if (!blockedByMe && !(await confirm(title, message))) return;
    if (screen.isShown) await setBlocked(!blockedByMe);
  });
  // The toast needs three things in turn: the user's yes, a page that is still shown, and a
  // request that succeeded.
  const [, clear] = useOneAtATime(async () => {
    const isSure = await confirm(pick('温馨提示', 'Warm Prompt'), pick('清空聊天记录', 'Clear chat history'));
    if (isSure && screen.isShown && (await attempt(chat.clearConversation())))
      MvToast.show(screen, pick('聊天记录已清空', 'Chat history cleared'));
  });

  const arrow = <MvSvg icon={MvSvgIcon.rightArrow} size={16} color="#a6a6a6" />;
  const muteLabel = pick('消息免打扰', 'Mute notifications');
  const blockLabel = pick('加入黑名单', 'Add to blacklist');
  // For the follow button, `mutualFollowing` is looked at before `following`, so a peer with both
  // flags starts as 'mutual'. In the mute and block rows, the tile and its switch call the same
  // function, so either can be tapped.
  return (
    <MvAppScaffold backgroundColor="#f7f7f7">
      <div className={styles.peer}>
        <MvAvatar
          url={peer.peerAvatarUrl}
          size={w(56)}
          borderWidth={1}
          borderColor="#eeeeee"
          onTap={() => void AppRouteFacade.pushUserProfile(screen, targetUserId)}
        />
        <h1 className={styles.name}>{name}</h1>
        <CommunityFollowAction
          authorId={targetUserId}
          initialStatus={peer.mutualFollowing ? 'mutual' : peer.following ? 'following' : 'unfollowed'}
          size="small"
          following={{ backgroundColor: mvColor.surface }}
        />
      </div>
      <MvTileGroup {...card}>
        <MvTile
          {...row}
          title={pick('设置备注名', 'Set remark name')}
          trailing={arrow}
          onTap={() => void editRemark()}
        />
      </MvTileGroup>
      <MvTileGroup {...card}>
        <MvTile
          {...row}
          title={muteLabel}
          trailing={
            <MvSwitch
              activeColor={mvAccent}
              value={isMuted}
              semanticLabel={muteLabel}
              onChanged={toggleMute}
            />
          }
          onTap={toggleMute}
        />
        <MvDivider thickness={1} space={1} indent={16} endIndent={16} />
        <MvTile
          {...row}
          title={blockLabel}
          trailing={
            <MvSwitch
              activeColor={mvAccent}
              value={isBlocked}
              semanticLabel={blockLabel}
              onChanged={() => void toggleBlock()}
            />
          }
          onTap={() => void toggleBlock()}
        />
      </MvTileGroup>
      <MvTileGroup {...card}>
        <MvTile
          {...row}
          title={pick('举报', 'Report')}
          trailing={arrow}
          onTap={() => void showPrivateChatUserReportSheet(screen, targetUserId)}
        />
      </MvTileGroup>
      <MvTileGroup {...card}>
        <MvTile {...row} title={pick('清空聊天记录', 'Clear chat history')} onTap={() => void clear()} />
      </MvTileGroup>
    </MvAppScaffold>
  );
}
