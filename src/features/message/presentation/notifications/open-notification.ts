/*
 * Turns a tap on a notification, or the wish to answer it, into navigation. A tap is first
 * resolved to an action and then leads, in this order of precedence, to the followers, a toast
 * that the content is gone, the action's target, the orders or the detail page. Answering takes
 * the post and comment ids from the item instead and opens the compose sheet on a thread that is
 * kept alive meanwhile. Where either goes ahead, it tells the list controller to mark the item
 * read and doesn't wait for that.
 */
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { AppNotificationItem } from '@/core/network/api/notification/app-notification-item';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { CommunityCommentComposeSheet } from '@/shared/community/comments/community-comment-compose-sheet';
import { communityCommentThreadControllerProvider } from '@/shared/community/comments/community-comment-thread-controller';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppNotificationActionMapper } from '@/shared/notifications/app-notification-action-mapper';
import { dictionaryCode } from '@/shared/notifications/jump-payload';
import { openNotificationTarget } from '@/shared/notifications/open-notification-target';
import { MessageNotificationDetailRoute } from '@/shared/routes/message-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { actorNameIn, placeIn, resolveInteractionType, resolvePrimaryActor } from '../../domain/interaction';
import type { MessageNotificationListController } from './message-notification-list-controller';

/** Opens what a notification tells of, or its own page. It counts as read from the tap on, whatever becomes of that. */
export async function openNotification(
  screen: ScreenContext,
  list: MessageNotificationListController,
  item: AppNotificationItem,
): Promise<void> {
  const { id: notificationId, category } = item;
  // With the fallback off, the mapper can yield null, which for an interaction is taken below to
  // mean that its content is gone. Categories other than these two get null outright and end on
  // the detail page.
  const action =
    category === 'INTERACTION' || (category === 'SYSTEM' && AppNotificationActionMapper.leadsStraightOn(item))
      ? AppNotificationActionMapper.fromDetail(item, { fallbackToDetail: false })
      : null;
  // Must come before the null check, so that a follow leads to the followers even when the mapper
  // finds no action for it.
  if (category === 'INTERACTION' && resolveInteractionType(item) === 'FOLLOW')
    return openFollowers(screen, list, item);
  if (category === 'INTERACTION' && !action) return sayGone(screen);
  void list.markNotificationReadSilently(notificationId);
  if (action) await openNotificationTarget(screen, action);
  // An order or a product that it doesn't name.
  else if (category === 'SYSTEM' && isOfShopping(item)) await AppRouteFacade.pushMallOrders(screen);
  else await screen.push(MessageNotificationDetailRoute.to({ category, notificationId }));
}

async function openFollowers(
  screen: ScreenContext,
  list: MessageNotificationListController,
  { id }: AppNotificationItem,
): Promise<void> {
  // A blank id counts as none: trimming turns it into an empty string, which is falsy and leads to
  // the login.
  const userId = screen.container.read(currentUserIdProvider)?.trim();
  if (!userId) return void (await AppRouteFacade.pushLogin(screen));
  void list.markNotificationReadSilently(id);
  await AppRouteFacade.pushMineFollowers(screen, userId);
}

/** Answers a comment right here. */
export async function replyTo(
  screen: ScreenContext,
  list: MessageNotificationListController,
  item: AppNotificationItem,
): Promise<void> {
  if (!(await ensureCommunityLogin(screen))) return;
  const { postId, commentId, rootId } = placeIn(item);
  // Only these two are required; a missing `rootId` is passed on as it is.
  if (!postId || !commentId) return sayGone(screen);
  const { container } = screen;
  const target = CommunityTarget.post(postId);
  const thread = communityCommentThreadControllerProvider(target);
  // Nobody else may watch the conversation, which has to know whom the comment answers.
  const letGo = container.listen(thread, () => {});
  // The subscription is let go however this ends, also when setting the target or showing the
  // sheet throws.
  try {
    container.handle(thread).setReplyTargetByCommentIds({
      commentId,
      rootId,
      actorId: resolvePrimaryActor(item)?.userId ?? '',
      name: actorNameIn(item) ?? pick('用户', 'User'),
      content: item.interactionMeta?.commentPreview?.trim() ?? '',
    });
    void list.markNotificationReadSilently(item.id);
    // Awaited so that `finally` runs only once the sheet's promise has settled; without it the
    // thread would be let go at once.
    await CommunityCommentComposeSheet.show(screen, target);
  } finally {
    letGo();
  }
}

/**
 * An item without a code is looked up as an empty string, which isn't in the list, so it goes to
 * the detail page.
 */
const isOfShopping = (item: AppNotificationItem): boolean =>
  ['TRADE_ORDER', 'PRODUCT'].includes(dictionaryCode(item) ?? '');

function sayGone(screen: ScreenContext): void {
  MvToast.show(screen, pick('该内容已删除', 'This content has been deleted'));
}
