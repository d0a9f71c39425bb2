/*
 * Lists the settings as tiles, most of which open another page, while clearing the cache and
 * logging out are done on the spot after a question. Profile, youth mode and app version are
 * watched, so the tiles follow their changes. The cache tile and the account actions are
 * components of their own, each with a guard against running twice at a time, and both look again
 * whether the screen is still shown after the user has answered.
 */
import type { ReactNode } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { youthModeEnabledProvider } from '@/shared/navigation/youth-mode-state';
import { appUpdateControllerProvider } from '@/shared/ports/app-update';
import { AboutUsRoute } from '@/shared/routes/settings-routes';
import { YouthModeRoute } from '@/shared/routes/youth-mode-routes';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { appCacheControllerProvider } from './app-cache-controller';

const VERIFIED_ANCHOR = 1;

/** The hub of everything that can be set. */
export function SettingsPage() {
  const screen = useScreen();
  const user = useWatch(currentUserProfileProvider);
  const isYouthModeOn = useWatch(youthModeEnabledProvider);
  // Undefined until the update controller has data; the tile then shows v--.
  const version = useWatch(appUpdateControllerProvider, ({ data }) => data?.currentVersion);
  // A missing user or any other anchorType counts as not verified. Only then does the tile have an
  // onTap that leads to the verification.
  const isVerified = user?.anchorType === VERIFIED_ANCHOR;
  return (
    <MvAppScaffold title={pick('设置', 'Settings')}>
      <Group>
        <MineActionTile
          title={pick('账号与安全', 'Account & Security')}
          onTap={() => void AppRouteFacade.pushMineAccountAndSecurity(screen)}
        />
        <MineActionTile
          title={pick('青少年模式', 'Youth Mode')}
          value={isYouthModeOn ? pick('已开启', 'On') : pick('未开启', 'Off')}
          onTap={() => void screen.push(YouthModeRoute.to({}))}
        />
        {isVerified ? (
          <MineActionTile
            title={pick('实名认证', 'Real-name Auth')}
            value={pick('已认证', 'Verified')}
            valueColor="#d9d9d9"
          />
        ) : (
          <MineActionTile
            title={pick('实名认证', 'Real-name Auth')}
            value={pick('去认证', 'Verify Now')}
            valueColor="#ff50dc"
            onTap={() => void AppRouteFacade.pushMinePersonalRealNameVerification(screen)}
          />
        )}
      </Group>
      <Group>
        <CacheTile />
        <MineActionTile
          title={pick('关于墨凡', 'About Morvane')}
          value={`v${version ?? '--'}`}
          onTap={() => void screen.push(AboutUsRoute.to({}))}
        />
      </Group>
      {user && <AccountActions name={(user.nickName || user.username || '').trim()} />}
    </MvAppScaffold>
  );
}

/**
 * Gives the groups on this page the same corners and the same gap of 12px below.
 */
function Group({ children }: { readonly children: ReactNode }) {
  return (
    <MvTileGroup borderRadius={12} margin="0 0 12px">
      {children}
    </MvTileGroup>
  );
}

/**
 * Shows the size of the cache and clears it on a tap. The controller turns its own state to
 * loading while it clears, so the tile needs no flag for that. A size of 1,572,864 bytes, divided
 * by 1,048,576, reads 1.50M.
 */
function CacheTile() {
  const screen = useScreen();
  // The handle is there to call clearCache; the value on the tile comes from the watch below.
  const cache = useHandle(appCacheControllerProvider);
  const { status, data } = useWatch(appCacheControllerProvider);
  const [, clear] = useOneAtATime(async () => {
    const isWanted = await MvModal.showConfirm(screen, pick('清理缓存', 'Clear Cache'), {
      title: pick('确认', 'Confirm'),
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('确认', 'Confirm'),
      preset: 'splitAction',
    });
    // Past this line the cache is cleared, so both a refusal and a page left during the question
    // must end here.
    if (!isWanted || !screen.isShown) return;
    // clearCache rejects when the clearing fails. Turning that into false lets one path serve both
    // outcomes, and a failure doesn't escape from the tap.
    const isCleared = await cache.clearCache().then(
      () => true,
      () => false,
    );
    // The clearing may outlast the page. The controller has its new size all the same; only the
    // toast is dropped.
    if (!screen.isShown) return;
    if (isCleared) MvToast.show(screen, pick('清理成功', 'Cache cleared'), { type: 'success' });
    else
      MvToast.show(
        screen,
        pick('清理失败，请稍后重试', 'Failed to clear the cache, please try again later'),
        {
          type: 'error',
        },
      );
  });
  // The words 0.00M also stand in when there is no size to show, as when measuring it has failed.
  return (
    <MineActionTile
      title={pick('清理缓存', 'Clear Cache')}
      value={status === 'loading' ? pick('加载中...', 'Loading...') : (data ?? '0.00M')}
      onTap={() => void clear()}
    />
  );
}

/**
 * Drawn only when there is a user. The name it gets is the nickname, or the username when the
 * nickname is empty, and it appears in the question so that the user sees which account is about
 * to be logged out.
 */
function AccountActions({ name }: { readonly name: string }) {
  const screen = useScreen();
  const container = useContainer();
  const [, leave] = useOneAtATime(async () => {
    const isWanted = await MvDialog.show(screen, pick('确认退出登录吗？', 'Log out?'), {
      message: `@${name}`,
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('退出登录', 'Logout'),
      barrierDismissible: false,
    });
    if (!isWanted || !screen.isShown) return;
    // Started but not awaited, so the page closes at once and doesn't stay open until the logout
    // is through.
    void container.read(currentUserActionsProvider).logout();
    screen.close();
  });
  return (
    <Group>
      <MineActionTile
        title={pick('切换账号', 'Switch Account')}
        onTap={() => void AppRouteFacade.pushMineAccountSwitching(screen)}
      />
      <MineActionTile title={pick('退出登录', 'Logout')} onTap={() => void leave()} />
    </Group>
  );
}
