import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { AppRouteFacade } from '../navigation/app-route-facade';
import { WebViewRoute } from '../routes/web-view-routes';
import type { InAppNotificationAction } from './in-app-notification-center';

/**
 * Leads to where a notification points. What it carries comes from outside: nothing but places of this app and web
 * pages is opened. Ends when the user is back.
 */
export async function openNotificationTarget(
  screen: ScreenContext,
  action: InAppNotificationAction,
): Promise<void> {
  switch (action.kind) {
    case 'routeLocation':
      if (!isSafeAppRouteLocation(action.location)) return refuse(action.location);
      if (await AppRouteFacade.tryPushKnownAppLocation(screen, action.location)) return;
      if (!screen.isShown) return;
      await screen.push(action.location);
      return;
    case 'openH5':
      if (!isWebPage(action.location)) return refuse(action.location);
      await screen.push(WebViewRoute.to({ url: action.location }));
      return;
    case 'customerService':
      return AppRouteFacade.pushCustomerService(screen);
    case 'mineFanClubList':
      await AppRouteFacade.pushMineFanClubList(screen);
      return;
    case 'mineFanClubDetail':
      await AppRouteFacade.pushMineFanClubDetail(screen, action.anchorId);
  }
}

/** A place inside the app, and nothing that a browser would read as another host. */
export function isSafeAppRouteLocation(location: string): boolean {
  return /^\/(?!\/)[^\\]*$/.test(location);
}

function isWebPage(address: string): boolean {
  return URL.canParse(address) && /^https?:$/.test(new URL(address).protocol);
}

function refuse(location: string): void {
  Log.w(`[Notification] 跳转目标不受支持：${location}`);
}
