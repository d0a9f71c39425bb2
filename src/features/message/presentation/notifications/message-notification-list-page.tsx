/*
 * Lays out the page of one message category, for those who are signed in. The page turns the raw
 * route parameters into a category and an interaction type, and these decide title, background and
 * empty hint, and serve as the key of the list controller. Notifications gives that provider to
 * the paged list, which draws the rows, and takes the controller's handle from it for opening and
 * answering. So the rows on show and what a tap works on belong to the same list.
 */
import { pick } from '@/core/l10n/pick';
import {
  categoryOf,
  type MessageCenterCategory,
} from '@/core/network/api/notification/app-notification-item';
import {
  type AppNotificationInteractionType,
  interactionTypeOf,
} from '@/core/network/api/notification/interaction-meta';
import { useHandle } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { useOpenGuard } from '../use-open-guard';
import { InteractionMessageListItem } from './interaction-message-list-item';
import { MessageListItem, SystemMessageListItem } from './message-list-item';
import { messageNotificationListControllerProvider } from './message-notification-list-controller';
import styles from './message-notification-list-page.module.css';
import { openNotification, replyTo } from './open-notification';

/**
 * Both come from the route as plain strings and may hold anything; the page narrows them before
 * use.
 */
type Params = { readonly category: string; readonly interactionType?: string | undefined };

/** Everything that the service has told the user in one category, or about one kind of interaction. */
export function MessageNotificationListPage({ params }: PageProps<Params>) {
  // A category that categoryOf doesn't recognise leads to the system messages and not to an error.
  const category = categoryOf(params.category) ?? 'SYSTEM';
  const asked = interactionTypeOf(params.interactionType);
  // The type counts only among interactions, and one that isn't known becomes null, which means
  // all of them. A SYSTEM page asked for with LIKE therefore shares its key with a plain SYSTEM
  // page, and no list is filtered by a type it can't contain.
  const interactionType = category === 'INTERACTION' && asked !== 'UNKNOWN' ? asked : null;
  const isSystem = category === 'SYSTEM';
  return (
    <div className={styles.page}>
      {isSystem && <img className={styles.picture} src={AppLocalImageEnum.messageSystemBackground} alt="" />}
      <MvAppScaffold
        title={titleOf(category, interactionType)}
        backgroundColor={category === 'INTERACTION' ? '#ffffff' : 'transparent'}
        {...(isSystem && {
          appBarHeight: 72,
          actions: <img className={styles.header} src={AppLocalImageEnum.messageSystemHeader} alt="" />,
        })}
        body={
          <ForSignedIn invitation={pick('登录后查看你的消息', 'Sign in to see your messages')}>
            <Notifications category={category} interactionType={interactionType} />
          </ForSignedIn>
        }
      />
    </div>
  );
}

interface NotificationsProps {
  readonly category: MessageCenterCategory;
  readonly interactionType: AppNotificationInteractionType | null;
}

/**
 * Rendered within ForSignedIn, apart from the page, so the list's controller is asked for here and
 * not by the scaffold around it.
 */
function Notifications({ category, interactionType }: NotificationsProps) {
  const screen = useScreen();
  const guard = useOpenGuard();
  const provider = messageNotificationListControllerProvider({ category, interactionType });
  // The handle goes to openNotification and replyTo along with the item, so that they can work on
  // the very list the row stands in.
  const list = useHandle(provider);
  const isSystem = category === 'SYSTEM';
  const isInteraction = category === 'INTERACTION';
  // Chosen once for the whole list, as one list holds a single category. Interactions don't use
  // it; they have a row of their own below.
  const Item = isSystem ? SystemMessageListItem : MessageListItem;
  return (
    <div className={isInteraction ? styles.lined : styles.list}>
      <MvPagedList
        list={provider}
        canRefresh
        expectedHeight={isSystem ? 160 : 76}
        itemKey={({ id }) => id}
        itemBuilder={(item) => {
          // Opening and replying pass through the same guard, which is shared by all rows because
          // it is made once for the list.
          const open = () => guard(() => openNotification(screen, list, item));
          return isInteraction ? (
            <InteractionMessageListItem
              item={item}
              onTap={open}
              onReply={() => guard(() => replyTo(screen, list, item))}
            />
          ) : (
            <div className={styles.card}>
              <Item item={item} onTap={open} />
            </div>
          );
        }}
        failedMessage={pick('消息加载失败，点击重试', 'Failed to load. Tap to retry')}
        emptyView={
          <EmptyView picture={AppSvgIcon.imgEmptyState} message={emptyHintOf(category, interactionType)} />
        }
      />
    </div>
  );
}

/**
 * The first three categories are settled without a look at the type. Among interactions null is
 * the general list, and what is left after LIKE and FOLLOW, that is COMMENT or REPLY, goes under
 * Comments.
 */
function titleOf(category: MessageCenterCategory, type: AppNotificationInteractionType | null): string {
  if (category === 'SYSTEM') return pick('系统消息', 'System');
  if (category === 'CUSTOMER_SERVICE') return pick('客服信息', 'Customer Service');
  if (category === 'CHAT') return pick('聊天记录', 'Chats');
  if (type === 'LIKE') return pick('收到点赞', 'Likes');
  if (type === 'FOLLOW') return pick('新增关注', 'Followers');
  return type === null ? pick('互动消息', 'Interactions') : pick('收到评论', 'Comments');
}

/**
 * Advice on how to get more fits only a list of one kind of interaction; the full list and the
 * other categories get the plain sentence. As in titleOf, the last line stands for comments and
 * replies.
 */
function emptyHintOf(category: MessageCenterCategory, type: AppNotificationInteractionType | null): string {
  if (category !== 'INTERACTION' || type === null) return pick('暂无消息', 'No messages yet');
  if (type === 'LIKE')
    return pick('暂无消息，多发笔记可以收获点赞～', 'No messages yet. Post more notes to get likes~');
  if (type === 'FOLLOW')
    return pick('暂无消息，多发笔记可以收获粉丝～', 'No messages yet. Post more notes to get followers~');
  return pick('暂无消息，多发笔记可以收获评论', 'No messages yet. Post more notes to get comments');
}
