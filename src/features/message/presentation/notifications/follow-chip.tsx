/*
 * Draws the button beside a follower and decides from the relation between both users what it says
 * and what a tap does. The relation and the switch for private chats go through chipOf, which
 * returns label, colours and isChat together, so that the wording and the tap can't disagree. A
 * tap then either opens the chat or, after the login check, toggles the follow.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { privateChatEnabledProvider } from '@/shared/ports/private-chat';
import { MvButton } from '@/uikit/common/button/mv-button';
import { w } from '@/uikit/foundation/design-units';
import { type Relation, useRelation } from './use-relation';

const wanted = { borderColor: '#ff0c71', color: '#ff0c71' };
const done = { borderColor: '#d9d9d9', color: '#333' };

/** Follows somebody back, or says that the user does. */
export function FollowChip({ userId }: { readonly userId: string }) {
  const screen = useScreen();
  const container = useContainer();
  const relation = useRelation(userId);
  const hasChats = useWatch(privateChatEnabledProvider);
  const { label, look, isChat } = chipOf(relation, hasChats);
  const tap = async () => {
    // Returns before the toggle, so a button that says Message never ends the follow.
    if (isChat) return AppRouteFacade.pushPrivateChat(screen, userId);
    if (await ensureCommunityLogin(screen))
      await container.handle(communityFollowActionControllerProvider({ authorId: userId })).toggle();
  };
  return (
    <MvButton
      variant="outline"
      size="small"
      height={w(28)}
      label={label}
      loading={relation.isBusy}
      foregroundColor={look.color}
      style={{ borderColor: look.borderColor }}
      onPressed={() => void tap()}
    />
  );
}

function chipOf({ status, isMyFollower }: Relation, hasChats: boolean) {
  // Has to be asked before the next case, which takes 'mutual' as well. With chats switched off, a
  // mutual relation falls through to Following, and a tap toggles the follow.
  if (status === 'mutual' && hasChats) return { label: pick('发私信', 'Message'), look: done, isChat: true };
  if (status === 'mutual' || status === 'following')
    return { label: pick('已关注', 'Following'), look: done, isChat: false };
  // Whatever status is neither 'mutual' nor 'following' ends here and gets the pink look;
  // isMyFollower changes only the wording.
  const label = isMyFollower ? pick('回关', 'Follow Back') : pick('关注', 'Follow');
  return { label, look: wanted, isChat: false };
}
