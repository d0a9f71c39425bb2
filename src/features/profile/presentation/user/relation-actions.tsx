/*
 * Shows what the viewer can do towards another user: follow or unblock, and write a private
 * message where chat is enabled. isBlockedByMe chooses between the first two. Unblocking and
 * writing both wait for the community login and go no further when it is refused. keyOf supplies
 * the key for the follow button and for relationTo alike, and other code reaches the relation
 * through the latter.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { CommunityFollowAction } from '@/shared/community/follows/community-follow-action';
import { communityFollowActionControllerProvider } from '@/shared/community/follows/community-follow-action-controller';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { privateChatEnabledProvider } from '@/shared/ports/private-chat';
import { MvButton } from '@/uikit/common/button/mv-button';
import type { MvButtonStyle } from '@/uikit/common/button/mv-button-style';
import { r, sp } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import styles from './relation-actions.module.css';
import { setBlocked } from './set-blocked';

/** What the viewer is to somebody, asked for anew with each profile. */
const keyOf = (authorId: string) => ({ authorId, useSeededStatus: false });
/**
 * Built from keyOf so that whoever reads, invalidates or toggles the relation names the same
 * authorId and useSeededStatus as the follow button below.
 */
export const relationTo = (userId: string) => communityFollowActionControllerProvider(keyOf(userId));

const FAINT = 'rgb(255 255 255 / 0.08)';
const style: MvButtonStyle = { radius: r(8), textStyle: { fontSize: sp(13), fontWeight: 600 } };
/**
 * Relative to the parent, so the stylesheet around the buttons decides how large they get.
 */
const whole = { width: '100%', height: '100%' };

export interface RelationActionsProps {
  readonly userId: string;
  readonly isBlockedByMe: boolean;
}

/** Follow somebody and write to them; whom one has blocked can only be let back. */
export function RelationActions({ userId, isBlockedByMe }: RelationActionsProps) {
  const screen = useScreen();
  const canChat = useWatch(privateChatEnabledProvider);
  // The flag shows the button as loading while the login and the request run. setBlocked reports a
  // failed request itself and doesn't pass it on, so none is caught here.
  const [isUnblocking, unblock] = useOneAtATime(async () => {
    if (await ensureCommunityLogin(screen)) await setBlocked(screen, userId, false);
  });
  const chat = async () => {
    if (await ensureCommunityLogin(screen)) await AppRouteFacade.pushPrivateChat(screen, userId);
  };
  // canChat alone decides about the message button; a block only changes which button stands
  // before it.
  return (
    <div className={styles.actions}>
      {isBlockedByMe ? (
        <MvButton
          {...whole}
          label={pick('解除拉黑', 'Unblock user')}
          backgroundColor={mvAccent}
          style={style}
          loading={isUnblocking}
          onPressed={unblock}
        />
      ) : (
        <CommunityFollowAction
          {...keyOf(userId)}
          {...whole}
          showLoading
          confirmUnfollow
          style={{ ...style, textColor: '#fff' }}
          notFollowing={{ backgroundColor: mvAccent }}
          following={{ backgroundColor: FAINT }}
          onLoginRequired={() => void AppRouteFacade.pushLogin(screen)}
        />
      )}
      {canChat && (
        <MvButton
          {...whole}
          label={pick('发私信', 'Message')}
          backgroundColor={FAINT}
          style={style}
          onPressed={() => void chat()}
        />
      )}
    </div>
  );
}
