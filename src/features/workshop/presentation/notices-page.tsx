/*
 * Lists a tile for each entry of one table and, on a tap, sets off what the entry stands for: an
 * error, an expired login, a slow request, a page that needs the network, a notification or a busy
 * sign. Each key serves as the tile's title and its React key, and each value is a function that
 * gets the current screen. Nearly all of them go through the screen's container to a global
 * provider, while one navigates instead. The page keeps no state of its own and draws none of the
 * results.
 */
import { clock } from '@/core/async/clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { apiHttpClientProvider } from '@/core/network/api-http-client';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { globalLoadingProvider } from '@/shared/loading/global-loading';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { inAppNotificationCenterProvider } from '@/shared/notifications/in-app-notification-center';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';

/**
 * In milliseconds. The title of the tile that uses it promises one second, so the two change
 * together.
 */
const REQUEST_MS = 1000;
const LOADING_MS = 1500;

/** All that the app says of its own accord, one row for each occasion. */
const occasions: Readonly<Record<string, (screen: ScreenContext) => unknown>> = {
  一个操作失败: ({ container }) => container.handle(globalErrorProvider).reportError('点赞失败，请稍后重试'),
  三个操作接连失败: ({ container }) => {
    const errors = container.handle(globalErrorProvider);
    // The three reports come in one go, with no pause between them, so the second and third arrive
    // while the first is still fresh.
    for (const what of ['点赞', '收藏', '关注']) errors.reportError(`${what}失败，请稍后重试`);
  },
  登录过期: ({ container }) =>
    container.handle(globalErrorProvider).reportAuthError('您的登录状态已过期，请重新登录'),
  '请求服务，最多等一秒': ({ container }) =>
    container
      .handle(apiHttpClientProvider)
      .raw('/', { timeout: REQUEST_MS, flags: { skipHttpRetry: true } })
      .catch((error) => container.handle(globalErrorProvider).reportError('加载失败，请稍后重试', error)),
  打开需要网络的页面: (screen) => AppRouteFacade.pushMallProductDetail(screen, '1'),
  // The id stands twice, on the notification and as notificationId in its action; both have to
  // change together.
  收到通知: ({ container }) =>
    container.handle(inAppNotificationCenterProvider).publish({
      id: 'like',
      title: '小鹿赞了你的作品',
      body: '「海边的第一缕阳光」又收获了一个喜欢',
      variant: 'info',
      action: { kind: 'routeLocation', notificationId: 'like', location: '/message' },
    }),
  收到很长的通知: ({ container }) =>
    container.handle(inAppNotificationCenterProvider).publish({
      id: 'delivery',
      title: '你购买的「手工陶瓷咖啡杯礼盒（云朵白）」已经发货，请留意查收',
      body: '快递员正在赶来的路上，预计今天 18:00 前送达。如需更改收货时间或地址，请在订单详情中联系商家，我们会尽快为你处理。',
      variant: 'info',
      action: { kind: 'routeLocation', notificationId: 'delivery', location: '/mall_shop/orders' },
    }),
  短暂忙碌: ({ container }) => {
    const loading = container.handle(globalLoadingProvider);
    loading.show();
    // Nothing cancels this timer when the page is left, so the hide that balances the show still
    // comes after 1500 ms.
    clock.after(LOADING_MS, () => loading.hide());
  },
};

/** What the app's notices, dialogs and cards are looked at with, and the network's states tried on. */
export function NoticesPage() {
  const screen = useScreen();
  return (
    <MvAppScaffold title="提示" backgroundMode="twoColors">
      <MvTileGroup borderRadius={mvRadius.medium} showDividers>
        {Object.entries(occasions).map(([name, happen]) => (
          <MineActionTile key={name} title={name} onTap={() => happen(screen)} />
        ))}
      </MvTileGroup>
    </MvAppScaffold>
  );
}
