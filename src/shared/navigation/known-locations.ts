/**
 * Locations that notifications carry as texts, and the ways of `AppRouteFacade` that they stand for. Whatever isn't
 * listed is left to whoever showed the notification.
 */
import type { ParsedLocation } from '@/router/location';
import type { ScreenContext } from '@/router/screen-context';
import type { TypedRoute } from '@/router/typed-route';
import {
  MineCertificationCenterRoute,
  PersonalRealNameVerificationRoute,
  RealNameVerificationStatusRoute,
} from '../routes/certification-routes';
import { DramaDetailRoute, DramaPlayerRoute } from '../routes/drama-routes';
import { MineAnchorCenterRoute } from '../routes/income-routes';
import { MineLevelCenterRoute } from '../routes/level-routes';
import { LiveHomeRoute, LiveRoomRoute } from '../routes/live-routes';
import { MallOrderDetailRoute, MallProductDetailRoute } from '../routes/mall-routes';
import { MinePrettyNumberStoreRoute } from '../routes/pretty-number-routes';
import { UserProfileRoute } from '../routes/profile-routes';
import {
  AccountAndSecurityRoute,
  AccountCancellationRoute,
  MineAccountSwitchingRoute,
  SettingsRoute,
} from '../routes/settings-routes';
import { CommunityPostDetailRoute } from '../routes/square-routes';
import { MineWalletTransactionsRoute } from '../routes/wallet-routes';
import type { AppRouteFacade } from './app-route-facade';

/**
 * The object's own type, so that each opener below is checked against the real names and
 * parameters of its methods.
 */
type Facade = typeof AppRouteFacade;

/** Starts the way that a location stands for; null when it stands for another or lacks what is needed. */
export type KnownLocation = (
  to: Facade,
  screen: ScreenContext,
  location: ParsedLocation,
) => Promise<unknown> | null;

/**
 * Pairs a route's `read` with the way to open it. The type P ties the two together: the opener
 * gets exactly the parameters that `read` yields. Since only `read` is asked for, a plain object
 * that has one can stand in for a route, as RealNameVerificationStatusInAnyCase does.
 */
function known<P>(
  { read }: Pick<TypedRoute<P>, 'read'>,
  open: (to: Facade, screen: ScreenContext, params: P) => Promise<unknown> | null,
): KnownLocation {
  // Null from `read` comes back as it is and nothing is opened. The opener may still answer null
  // itself, so a caller can't take a location that was read for one that was opened.
  return (to, screen, location) => {
    const params = read(location);
    return params && open(to, screen, params);
  };
}

/**
 * Each opener passes on only what its method needs, in that method's order; the drama player's
 * three values go by position.
 */
export const networkContentLocations: readonly KnownLocation[] = [
  known(MallProductDetailRoute, (to, screen, { productId }) => to.pushMallProductDetail(screen, productId)),
  known(DramaDetailRoute, (to, screen, { dramaId }) => to.pushDramaDetail(screen, dramaId)),
  known(DramaPlayerRoute, (to, screen, { dramaId, episodeId, resume }) =>
    to.pushDramaPlayer(screen, dramaId, episodeId, resume),
  ),
  known(LiveHomeRoute, (to, screen) => to.pushLiveHome(screen)),
  known(LiveRoomRoute, (to, screen, { roomId }) => to.pushLiveRoom(screen, roomId)),
];

/** Notifications write the status in any case. */
const RealNameVerificationStatusInAnyCase = {
  read(location: ParsedLocation) {
    // " Approved " becomes "approved"; a location without a status gets an empty one, which is
    // then left to the route's own `read` to judge.
    const status = location.query.get('status')?.trim().toLowerCase() ?? '';
    // The change is made to a copy, since the same location is offered to other entries too and
    // must keep its own query. `set` replaces the old status, and the other query values stay.
    const query = new Map(location.query).set('status', status);
    return RealNameVerificationStatusRoute.read({ ...location, query });
  },
};

/**
 * An entry hands its location to one method of the facade; those that ignore the parameters still
 * need `read` to accept the location first.
 */
export const notificationLocations: readonly KnownLocation[] = [
  known(MinePrettyNumberStoreRoute, (to, screen) => to.pushMinePrettyNumberStore(screen)),
  known(MineLevelCenterRoute, (to, screen, { tab }) => to.pushMineLevelCenter(screen, { tab })),
  known(AccountAndSecurityRoute, (to, screen) => to.pushMineAccountAndSecurity(screen)),
  known(AccountCancellationRoute, (to, screen) => to.pushMineAccountCancellation(screen)),
  known(MineAccountSwitchingRoute, (to, screen) => to.pushMineAccountSwitching(screen)),
  known(SettingsRoute, (to, screen) => to.pushMineSettings(screen)),
  known(MineWalletTransactionsRoute, (to, screen) => to.pushMineWalletDetails(screen)),
  known(MineAnchorCenterRoute, (to, screen) => to.pushMineAnchorCenter(screen)),
  known(PersonalRealNameVerificationRoute, (to, screen) => to.pushMinePersonalRealNameVerification(screen)),
  known(RealNameVerificationStatusInAnyCase, (to, screen, outcome) =>
    to.pushMineRealNameVerificationStatus(screen, outcome),
  ),
  known(MineCertificationCenterRoute, (to, screen) => to.pushMineCertificationCenter(screen)),
  known(UserProfileRoute, (to, screen, { userId }) => {
    // An id of " 42 " opens the profile of "42". Without an id, or with a blank one, the answer is
    // null, so no profile is opened for nobody.
    const id = userId?.trim();
    return id ? to.pushUserProfile(screen, id) : null;
  }),
  known(MallOrderDetailRoute, (to, screen, { orderId }) => to.pushMallOrderDetail(screen, orderId)),
  known(CommunityPostDetailRoute, (to, screen, { postId, commentId }) =>
    to.pushCommunityPostDetail(screen, postId, { commentId }),
  ),
];
