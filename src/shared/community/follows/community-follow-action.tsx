import { type ReactNode, useRef } from 'react';
import { Deadline } from '@/core/async/deadline';
import { pick } from '@/core/l10n/pick';
import type { CommunityFollowStatus } from '@/core/network/api/community/community-follow-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import type { MvButtonSize, MvButtonStyle } from '@/uikit/common/button/mv-button-style';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { ensureCommunityLogin, isGuest } from '../ensure-community-login';
import {
  communityFollowActionControllerProvider,
  type FollowKey,
} from './community-follow-action-controller';

/** What the button looks like in one of its states; what is left out is as in `style`, or the button's own. */
export interface CommunityFollowLook extends MvButtonStyle {
  readonly width?: number | string;
  /** Counts only where there is no background colour. */
  readonly gradient?: string;
  readonly textColor?: string;
  readonly icon?: ReactNode;
}

export interface CommunityFollowActionProps extends FollowKey {
  readonly width?: number | string;
  readonly height?: number | string;
  readonly size?: MvButtonSize;
  /** `liveGradient`: white on pink for whoever isn't followed yet. */
  readonly mode?: 'standard' | 'liveGradient';
  /** In place of "关注". */
  readonly label?: string;
  readonly style?: MvButtonStyle & { readonly textColor?: string };
  readonly notFollowing?: CommunityFollowLook;
  readonly following?: CommunityFollowLook;
  /** Whether the button turns while it waits for the service. */
  readonly showLoading?: boolean;
  /** Whether it asks before it stops following. */
  readonly confirmUnfollow?: boolean;
  /** The broadcast in which the viewer follows, asked for with each tap. */
  readonly liveRecordId?: () => string | undefined;
  readonly onStatusChanged?: (status: CommunityFollowStatus) => void;
  /** In place of the login page. */
  readonly onLoginRequired?: () => void;
}

/** A tap that soon after a change is the second half of a double one, and doesn't mean to take it back. */
const DOUBLE_TAP_MS = 400;
const LIVE_GRADIENT = 'linear-gradient(90deg, #ff0c71 -23%, #fe2989 29%)';

/** Follows somebody, and says whether the viewer does. */
export function CommunityFollowAction({
  mode = 'standard',
  style,
  showLoading = false,
  confirmUnfollow = false,
  liveRecordId,
  onStatusChanged,
  onLoginRequired,
  ...props
}: CommunityFollowActionProps) {
  const screen = useScreen();
  const container = useContainer();
  const provider = communityFollowActionControllerProvider(props);
  const { status: loading, data } = useWatch(provider);
  const status = data?.status ?? 'unfollowed';
  const isFollowing = status !== 'unfollowed';
  const { icon, textColor, gradient, width, ...look } = lookOf(isFollowing, mode, props);
  const hasFill = look.backgroundColor !== undefined || gradient !== undefined;
  const pause = useRef(Deadline.at(0));

  const tap = async () => {
    if (!pause.current.isOver) return;
    const wasGuest = isGuest(screen);
    if (onLoginRequired && wasGuest) return onLoginRequired();
    if (!(await ensureCommunityLogin(screen))) return;
    // A guest said "follow". Whether they do already is known only now that somebody is signed in.
    const known = wasGuest ? await container.future(provider).catch(() => null) : null;
    if (known && known.status !== 'unfollowed') return;
    if (isFollowing && confirmUnfollow && !(await confirmToUnfollow(screen))) return;
    if (!screen.isShown) return;
    await container.handle(provider).toggle({ liveRecordId: liveRecordId?.() });
    pause.current = Deadline.in(DOUBLE_TAP_MS);
    const now = container.read(provider).data;
    if (now && screen.isShown) onStatusChanged?.(now.status);
  };

  return (
    <MvButton
      variant={hasFill ? 'primary' : isFollowing ? 'gray' : 'secondary'}
      size={props.size}
      width={width ?? props.width}
      height={props.height}
      gradient={gradient}
      foregroundColor={textColor ?? style?.textColor ?? (isFollowing ? mvColor.textPrimary : undefined)}
      style={{ ...style, ...look, textStyle: { ...style?.textStyle, ...look.textStyle } }}
      icon={icon}
      label={labelOf(status, props.label)}
      loading={showLoading && (data?.isSubmitting ?? loading === 'loading')}
      onPressed={() => void tap()}
    />
  );
}

function lookOf(
  isFollowing: boolean,
  mode: CommunityFollowActionProps['mode'],
  { following, notFollowing }: CommunityFollowActionProps,
): CommunityFollowLook {
  if (isFollowing) return { ...following };
  if (mode !== 'liveGradient') return { ...notFollowing };
  const hasFill = notFollowing?.backgroundColor || notFollowing?.gradient;
  return { textColor: '#fff', ...(!hasFill && { gradient: LIVE_GRADIENT }), ...notFollowing };
}

function labelOf(status: CommunityFollowStatus, label = pick('关注', 'Follow')): string {
  if (status === 'unfollowed') return label;
  return status === 'mutual' ? pick('互关', 'Mutual') : pick('已关注', 'Following');
}

export function confirmToUnfollow(screen: ScreenContext) {
  return MvModal.showConfirm(screen, pick('确定不再关注该用户吗？', 'Stop following this user?'), {
    preset: 'splitAction',
    title: pick('取消关注', 'Unfollow'),
    confirmText: pick('取关', 'Unfollow'),
  });
}
