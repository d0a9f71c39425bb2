/*
 * Shows the phone number, whether a login password is set and the state of the WeChat link, and
 * leads to the pages for setting a password and deleting the account. Those two tiles appear only
 * once there is a user. The WeChat tile does its work in place: depending on what is known about
 * the binding, a tap loads it again, binds or unbinds. Its failures end in a log entry and a
 * toast.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import {
  currentUserProfileStateProvider,
  currentUserSocialAccountBindingsProvider,
} from '@/shared/account/current-user';
import {
  CurrentUserWechatBindingException,
  currentUserActionsProvider,
} from '@/shared/account/current-user-actions';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { SetPasswordRoute } from '@/shared/routes/settings-routes';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { accountPhone, formatAccountSecurityPhone } from '../../domain/account-phone';
import { loginPasswordConfiguredProvider } from '../login-password/login-password-configured';

const group = { borderRadius: 12, margin: '0 0 12px' };

/** What guards the account: its phone, its password, and the accounts elsewhere that open it. */
export function AccountAndSecurityPage() {
  const screen = useScreen();
  // The state is watched and not just the profile, because a phone that is still loading must be
  // told apart from one that isn't linked. With a user at hand, loading anew doesn't hide the
  // number.
  const { status, data: user } = useWatch(currentUserProfileStateProvider);
  // The same provider is marked after a password has been set, so the tile follows that change.
  const hasPassword = useWatch(loginPasswordConfiguredProvider);
  // Also runs without a user, with null in its place; an empty result is shown as not linked.
  const phone = formatAccountSecurityPhone(accountPhone(user ?? null));
  return (
    <MvAppScaffold title={pick('账号与安全', 'Account & Security')}>
      <MvTileGroup {...group}>
        <MineActionTile
          title={pick('手机号', 'Phone')}
          value={
            status === 'loading' && !user
              ? pick('加载中...', 'Loading...')
              : phone || pick('未绑定', 'Not linked')
          }
        />
        {user && (
          <MineActionTile
            title={pick('登录密码', 'Login Password')}
            value={hasPassword ? pick('已设置', 'Set') : pick('未设置', 'Not set')}
            onTap={() => void screen.push(SetPasswordRoute.to({}))}
          />
        )}
      </MvTileGroup>
      <MvTileGroup {...group}>
        <WechatTile />
      </MvTileGroup>
      {user && (
        <MvTileGroup {...group}>
          <MineActionTile
            title={pick('注销账号', 'Delete Account')}
            onTap={() => void AppRouteFacade.pushMineAccountCancellation(screen)}
          />
        </MvTileGroup>
      )}
    </MvAppScaffold>
  );
}

/**
 * One tile whose tap means different things: try again when no binding was loaded, link when there
 * is none yet, and unlink, after a question, when there is one.
 */
function WechatTile() {
  const screen = useScreen();
  const container = useContainer();
  const { status, data } = useWatch(currentUserSocialAccountBindingsProvider);
  // True only while WeChat is being linked or unlinked, not while the question is open, so the
  // tile keeps its value behind the dialog.
  const [isAsking, setAsking] = useState(false);
  const wechat = data?.wechatApp;

  const [, change] = useOneAtATime(async () => {
    // Without a binding nothing can be decided. Invalidating the provider has it load again, and
    // the user taps once more when the state is known.
    if (!wechat) return container.invalidate(currentUserSocialAccountBindingsProvider);
    // Only unlinking asks first; linking goes straight on.
    if (wechat.bound && !(await confirmUnbind())) return;
    if (!screen.isShown) return;
    setAsking(true);
    try {
      // Both catch their own failures and tell the user, so this doesn't reject for a failed
      // request.
      await (wechat.bound ? unbind() : bind());
    } finally {
      // In finally, so that the tile can't stay on its loading text, which would also make it
      // ignore taps.
      setAsking(false);
    }
  });
  // Declared below the function that uses it, which works because that function runs only on a
  // tap, after the whole render is done.
  const confirmUnbind = () =>
    MvModal.showConfirm(screen, pick('确定解除微信账号绑定吗？', 'Unlink your WeChat account?'), {
      title: pick('解除账号绑定', 'Unlink account'),
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('解除绑定', 'Unlink'),
      preset: 'splitAction',
    });
  // Takes both languages and picks one when it is called. It says nothing once the page has been
  // left.
  const say = (type: 'success' | 'error', zh: string, en: string) =>
    screen.isShown && MvToast.show(screen, pick(zh, en), { type });
  const bind = async () => {
    try {
      await container.read(currentUserActionsProvider).bindWechatApp();
      say('success', '微信绑定成功', 'WeChat bound successfully');
    } catch (error) {
      // Backing out is the user's own choice and not a failure, so it is neither logged nor shown.
      if (error instanceof CurrentUserWechatBindingException && error.reason === 'cancelled') return;
      Log.w('微信绑定失败', error);
      say('error', '微信绑定失败，请稍后重试', 'Failed to bind WeChat. Please try again later');
    }
  };
  // Has no case for backing out, unlike bind: the question was already answered before this runs.
  const unbind = async () => {
    try {
      await container.read(currentUserActionsProvider).unbindWechatApp();
      say('success', '微信账号已解绑', 'WeChat account unlinked');
    } catch (error) {
      Log.w('微信解绑失败', error);
      say('error', '微信解绑失败，请稍后重试', 'Failed to unlink WeChat. Please try again later');
    }
  };

  // A binding that is already known stays visible while it loads anew; only the first load, or a
  // change under way, counts as loading.
  const isLoading = isAsking || (status === 'loading' && !wechat);
  // The order matters: without the loading case in front, a first load would read as failed, since
  // there is no binding yet. A bound account shows its nickname, or just that it is bound when
  // there is none.
  const value = isLoading
    ? pick('加载中', 'Loading')
    : !wechat
      ? pick('加载失败，点击重试', 'Failed to load. Tap to retry')
      : wechat.bound
        ? (wechat.nickName ?? pick('已绑定', 'Bound'))
        : pick('未绑定', 'Not linked');
  return (
    <MineActionTile
      title={pick('微信账号', 'WeChat Account')}
      value={value}
      onTap={() => {
        // A tap during the first load would find no binding and invalidate the request that is
        // still running.
        if (!isLoading) void change();
      }}
    />
  );
}
