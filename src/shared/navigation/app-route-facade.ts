/**
 * The one entry to every destination of the app. A feature calls the operation of the place that it wants to lead to,
 * with the screen it leads away from; the rules that hold for the way are applied here.
 *
 * While youth mode is on, every operation leads to its player and nowhere else. What can't open ends with nothing.
 */
import { createElement } from 'react';
import { withTimeOut } from '@/core/async/time-out';
import { parseLocation } from '@/router/location';
import type { ScreenContext } from '@/router/screen-context';
import type { Destination, TypedRoute } from '@/router/typed-route';
import { customerServiceEntryProvider } from '../ports/customer-service';
import { type TransactionDetailPages, transactionDetailPagesProvider } from '../ports/income';
import { readOrderSummaryProvider } from '../ports/mall';
import { privateChatEnabledProvider } from '../ports/private-chat';
import { LoginRoute, SmsLoginRoute } from '../routes/auth-routes';
import {
  MineCertificationCenterRoute,
  PersonalRealNameVerificationRoute,
  type RealNameVerificationStatus,
  RealNameVerificationStatusRoute,
} from '../routes/certification-routes';
import { CustomerServiceRoute } from '../routes/customer-service-routes';
import { DramaDetailRoute, DramaPlayerRoute } from '../routes/drama-routes';
import {
  MineFanAssistRankRoute,
  MineFanClubDetailRoute,
  MineFanClubLevelRulesRoute,
  MineFanClubListRoute,
  MineFanClubManageRoute,
} from '../routes/fan-club-routes';
import { HomeRoute } from '../routes/home-routes';
import {
  MineAnchorCenterRoute,
  MineClanChiefCenterRoute,
  MinePartnerCenterRoute,
} from '../routes/income-routes';
import { MineLevelCenterRoute } from '../routes/level-routes';
import {
  LiveFanClubPlatformRankRoute,
  LiveHomeRoute,
  LiveRoomRoute,
  LiveRoomSupervisorSettingsRoute,
  type RoomAhead,
} from '../routes/live-routes';
import {
  MallAddressesRoute,
  MallCartRoute,
  MallFootprintsRoute,
  MallOrderDetailRoute,
  MallOrdersRoute,
  MallProductCollectionRoute,
  MallProductDetailRoute,
  MallSubmitOrderRoute,
} from '../routes/mall-routes';
import type { Passed } from '../routes/passed-records';
import { MinePrettyNumberStoreRoute } from '../routes/pretty-number-routes';
import { PrivateChatRoute } from '../routes/private-chat-routes';
import { MineFollowersRoute, MineFollowingRoute, MineGiftListRoute } from '../routes/profile-routes';
import { HomeMallSearchRoute, SearchRoute } from '../routes/search-routes';
import {
  AccountAndSecurityRoute,
  AccountCancellationRoute,
  MineAccountSwitchingRoute,
  SettingsRoute,
} from '../routes/settings-routes';
import {
  CommunityPostComposeRoute,
  CommunityPostDetailRoute,
  CommunityWriteThoughtRoute,
} from '../routes/square-routes';
import { SysRichTextRoute } from '../routes/sys-routes';
import { MineWalletRoute, MineWalletTransactionsRoute } from '../routes/wallet-routes';
import { ensureCommunityPostPublishAllowed } from './community-post-publish-guard';
import { type KnownLocation, networkContentLocations, notificationLocations } from './known-locations';
import { NetworkContentNavigationGate } from './network-content-navigation-gate';
import { openDestination, PATIENCE_MS, redirectToYouthEducationIfNeeded } from './open-destination';
import { openUserProfile } from './open-user-profile';

/**
 * The helpers that build these operations, such as `pushes` and `goes`, are called while this
 * object is being made, although they stand below it. That works because function declarations are
 * hoisted; as constants they would not be ready yet and loading the module would fail. The tests
 * compare the keys with their tables, so a new operation needs a row there.
 */
export const AppRouteFacade = {
  // ── signing in ──────────────────────────────────────────────────────────────────────────────────────────────────

  loginLocation: LoginRoute.at(),
  loginThenHomeLocation: LoginRoute.at({ redirectTo: HomeRoute.at() }),
  accountSwitchingLocation: MineAccountSwitchingRoute.at(),

  pushLogin: pushes(LoginRoute),
  // The location of home goes along as the place to go to afterwards, which gives
  // '/login?redirect-to=%2F'.
  pushLoginThenHome: (screen: ScreenContext) =>
    openDestination(screen, LoginRoute.to({ redirectTo: HomeRoute.at() })),
  goLogin: goes(LoginRoute),
  // Without `redirectTo` the location is plain '/login'.
  replaceWithLogin: (screen: ScreenContext, redirectTo?: string) =>
    replace(screen, LoginRoute.to({ redirectTo })),
  replaceWithSmsLogin: (screen: ScreenContext, redirectTo?: string) =>
    replace(screen, SmsLoginRoute.to({ redirectTo })),
  goHome: goes(HomeRoute),
  goMineAccountSwitching: goes(MineAccountSwitchingRoute),

  // ── content, which needs the network ────────────────────────────────────────────────────────────────────────────

  pushMallProductDetail: (screen: ScreenContext, productId: string) =>
    openContent(screen, MallProductDetailRoute.to({ productId })),
  pushDramaDetail: (screen: ScreenContext, dramaId: string) =>
    openContent(screen, DramaDetailRoute.to({ dramaId })),
  /** `resume` "1" goes on where the viewer stopped. */
  pushDramaPlayer: (screen: ScreenContext, dramaId: string, episodeId: string, resume?: string) =>
    openContent(screen, DramaPlayerRoute.to({ dramaId, episodeId, resume })),
  pushLiveHome: (screen: ScreenContext) => openContent(screen, LiveHomeRoute.to({})),
  /** With the cover that the viewer has tapped, the room opens on it. */
  pushLiveRoom: (screen: ScreenContext, roomId: string, ahead?: RoomAhead) =>
    openContent(screen, LiveRoomRoute.to({ roomId }, ahead)),
  // A post that the caller already has is handed to the page together with the place it came from.
  // Without a post the source is dropped too, and the page has just the ids in its location to go
  // by.
  pushCommunityPostDetail: (
    screen: ScreenContext,
    postId: string,
    {
      post,
      source = 'square',
      commentId,
    }: { post?: Passed<'CommunityPost'>; source?: string; commentId?: string | undefined } = {},
  ) =>
    openContent(
      screen,
      CommunityPostDetailRoute.to({ postId, commentId }, post ? { post, source } : undefined),
    ),

  // ── people ──────────────────────────────────────────────────────────────────────────────────────────────────────

  pushUserProfile: openUserProfile,
  async pushPrivateChat(screen: ScreenContext, targetUserId: string): Promise<void> {
    // Asked before `openDestination`, which is where youth mode comes in. With private chat
    // switched off nothing happens at all, not even the way to the player.
    if (screen.container.read(privateChatEnabledProvider))
      await openDestination(screen, PrivateChatRoute.to({ targetUserId }));
  },
  async pushCustomerService(screen: ScreenContext): Promise<void> {
    // The entry is called in place of `openDestination`, so youth mode has to be asked about here.
    // The operation ends when the entry has ended.
    if (!redirectToYouthEducationIfNeeded(screen))
      await screen.container.read(customerServiceEntryProvider)(screen);
  },
  /** `product` and `order` are cards to ask about, as JSON texts. */
  pushMallCustomerService: (screen: ScreenContext, cards: { product?: string; order?: string } = {}) =>
    openDestination(screen, CustomerServiceRoute.to({ inputMode: 'mall', ...cards })),

  // ── posts ───────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Ends with true when the post was published, like the next one. */
  pushCommunityPostCompose: (screen: ScreenContext, imageUrls: readonly string[]) =>
    openComposer(screen, CommunityPostComposeRoute.to({}, { imageUrls, title: '', content: '' })),
  pushCommunityWriteThought: (screen: ScreenContext) =>
    openComposer(screen, CommunityWriteThoughtRoute.to({})),
  /** Whether the user may go on to choose pictures for a post. */
  prepareCommunityPostCompose: async (screen: ScreenContext) =>
    !redirectToYouthEducationIfNeeded(screen) && (await mayPublish(screen)),

  // ── mall ────────────────────────────────────────────────────────────────────────────────────────────────────────

  pushHomeMallSearch: pushes(HomeMallSearchRoute),
  pushMallCart: pushes(MallCartRoute),
  pushMallOrders: pushes(MallOrdersRoute),
  pushMallSubmitOrder: pushes(MallSubmitOrderRoute),
  pushMallProductCollection: pushes(MallProductCollectionRoute),
  pushMallFootprints: pushes(MallFootprintsRoute),
  pushMallAddresses: pushes(MallAddressesRoute),
  /** The order's summary decides which page is shown; without one the page finds out by itself. */
  async pushMallOrderDetail(screen: ScreenContext, orderId: string): Promise<void> {
    // Comes before the reading, so in youth mode no order is read and nobody waits for one.
    if (redirectToYouthEducationIfNeeded(screen)) return;
    const { navigator } = screen;
    // Remembered before the wait, to tell afterwards whether the user has gone elsewhere.
    const { top } = navigator.view;
    const reading = screen.container.read(readOrderSummaryProvider)(orderId);
    // A reading that fails and one that exceeds the time limit both count as no summary. The order
    // opens all the same, at the latest when the limit has run out.
    const summary = await withTimeOut(reading, PATIENCE_MS).catch(() => undefined);
    // Compared by identity: when another page has come to the top during the wait, or this one was
    // left, the order isn't pushed over what the user sees now.
    if (navigator.view.top === top) await screen.push(MallOrderDetailRoute.to({ orderId }, summary));
  },

  // ── account, wallet and centres ─────────────────────────────────────────────────────────────────────────────────

  pushMineSettings: pushes(SettingsRoute),
  pushMineAccountSwitching: pushes(MineAccountSwitchingRoute),
  pushMineAccountAndSecurity: pushes(AccountAndSecurityRoute),
  pushMineAccountCancellation: pushes(AccountCancellationRoute),
  pushMineWallet: pushes(MineWalletRoute),
  pushMineWalletDetails: pushes(MineWalletTransactionsRoute),
  pushMinePrettyNumberStore: pushes(MinePrettyNumberStoreRoute),
  // ' Anchor ' becomes 'anchor'. A blank tab is trimmed to an empty text, which `||` turns into
  // undefined, so the location carries no tab at all.
  pushMineLevelCenter: (screen: ScreenContext, { tab }: { tab?: string | undefined } = {}) =>
    openDestination(screen, MineLevelCenterRoute.to({ tab: tab?.trim().toLowerCase() || undefined })),
  pushMineAnchorCenter: pushes(MineAnchorCenterRoute),
  pushMinePartnerCenter: pushes(MinePartnerCenterRoute),
  pushMineClanChiefCenter: pushes(MineClanChiefCenterRoute),
  // The second argument names the loader in the port that supplies the page.
  pushMineClanChiefTransactionDetail: (screen: ScreenContext) => openTransactions(screen, 'clanChief'),
  pushMinePartnerTransactionDetail: (screen: ScreenContext) => openTransactions(screen, 'partner'),
  pushMineCertificationCenter: pushes(MineCertificationCenterRoute),
  // Only a forced form shows in the location, as force-form=true; the default leaves the location
  // without parameters.
  pushMinePersonalRealNameVerification: (
    screen: ScreenContext,
    { forceForm = false }: { forceForm?: boolean } = {},
  ) => openDestination(screen, PersonalRealNameVerificationRoute.to({ forceForm })),
  pushMineRealNameVerificationStatus: (
    screen: ScreenContext,
    outcome: { status: RealNameVerificationStatus; reason?: string | undefined },
  ) => openDestination(screen, RealNameVerificationStatusRoute.to(outcome)),

  // ── follows and fan clubs ───────────────────────────────────────────────────────────────────────────────────────

  pushMineFollowers: (screen: ScreenContext, userId: string) =>
    openDestination(screen, MineFollowersRoute.to({ userId })),
  pushMineFollowing: (screen: ScreenContext, userId: string) =>
    openDestination(screen, MineFollowingRoute.to({ userId })),
  pushMineGiftList: (screen: ScreenContext, userId: string) =>
    openDestination(screen, MineGiftListRoute.to({ userId })),
  pushMineFanClubList: pushes(MineFanClubListRoute),
  // The id stays a text all the way. As a number, one of nineteen digits like 1234567890123456789
  // would lose its last digits.
  pushMineFanClubDetail: (
    screen: ScreenContext,
    anchorId: string,
    { pageTitle }: { pageTitle?: string | undefined } = {},
  ) => openDestination(screen, MineFanClubDetailRoute.to({ anchorId, pageTitle })),
  pushMineFanClubLevelRules: (screen: ScreenContext, anchorId: string) =>
    openDestination(screen, MineFanClubLevelRulesRoute.to({ anchorId })),
  pushMineFanClubManage: (screen: ScreenContext, anchorId: string) =>
    openDestination(screen, MineFanClubManageRoute.to({ anchorId })),
  /** An anchor's rank, or everybody's without an anchor; "0" is none. */
  pushMineFanAssistRank: (screen: ScreenContext, anchorId?: string) =>
    openDestination(
      screen,
      MineFanAssistRankRoute.to({ anchorId: Number(anchorId) >= 1 ? anchorId : undefined }),
    ),
  pushLiveFanClubPlatformRank: (screen: ScreenContext, period?: 'daily' | 'monthly') =>
    openDestination(screen, LiveFanClubPlatformRankRoute.to({ period })),
  pushLiveRoomSupervisorSettings: pushes(LiveRoomSupervisorSettingsRoute),

  // ── the rest ────────────────────────────────────────────────────────────────────────────────────────────────────

  pushSearch: pushes(SearchRoute),
  /** A document that the service keeps under `configKey`. */
  pushSysRichText: (screen: ScreenContext, document: { configKey: string; title: string }) =>
    openDestination(screen, SysRichTextRoute.to(document)),

  /** Opens a location that a notification carries, if it is a known one, and ends when its page has been left. */
  tryPushKnownAppLocation: async (screen: ScreenContext, location: string): Promise<boolean> =>
    openKnown(screen, location, [...networkContentLocations, ...notificationLocations]),
  // Tries fewer locations than the operation above: '/mine/settings' opens there and ends with
  // false here.
  tryPushNetworkContentLocation: async (screen: ScreenContext, location: string): Promise<boolean> =>
    openKnown(screen, location, networkContentLocations),
};

/**
 * All that is asked of such a route is a `to` that can be called with an empty object. R is what
 * its page ends with.
 */
type PlainRoute<R> = Pick<TypedRoute<Record<never, never>, unknown, R>, 'to'>;

/** The operation that pushes a destination which needs no parameters. */
function pushes<R>(route: PlainRoute<R>) {
  // The destination is made at each call, and asking about youth mode is left to
  // `openDestination`.
  return (screen: ScreenContext) => openDestination(screen, route.to({}));
}

/**
 * The operation that goes to a destination instead of pushing it: the page called from doesn't
 * stay beneath. From '/mine/about-us', `goLogin` leaves '/' and '/login'. There is no answer to
 * wait for.
 */
function goes<R>(route: PlainRoute<R>) {
  return (screen: ScreenContext): void => {
    if (!redirectToYouthEducationIfNeeded(screen)) screen.navigator.go(route.to({}));
  };
}

/**
 * Puts the destination in place of the page on top, so going back doesn't lead to that page. Youth
 * mode is asked about here because the call goes straight to the navigator.
 */
function replace(screen: ScreenContext, destination: Destination): void {
  if (!redirectToYouthEducationIfNeeded(screen)) screen.navigator.replace(destination);
}

/**
 * Applies two rules in order: youth mode first, then the gate of the network. The push is handed
 * over as a function, so the gate can leave it out and present pending feedback instead. Ends with
 * the answer of the page, or with undefined when youth mode has led away.
 */
async function openContent<R>(screen: ScreenContext, destination: Destination<R>): Promise<R | undefined> {
  if (redirectToYouthEducationIfNeeded(screen)) return undefined;
  return NetworkContentNavigationGate.push(screen, () => screen.push(destination));
}

/**
 * Ends with the answer of the composer, or with undefined when it never opened. Somebody who was
 * led to the certification centre isn't brought on to the composer afterwards and has to call the
 * operation again.
 */
async function openComposer(
  screen: ScreenContext,
  destination: Destination<boolean>,
): Promise<boolean | undefined> {
  if (redirectToYouthEducationIfNeeded(screen)) return undefined;
  // Pushed directly, as youth mode has been dealt with above.
  return (await mayPublish(screen)) ? screen.push(destination) : undefined;
}

/** Leads somebody who may not publish to the certification centre first. */
async function mayPublish(screen: ScreenContext): Promise<boolean> {
  const isAllowed = await ensureCommunityPostPublishAllowed();
  // The guard may take its time. If the screen is no longer shown by then, the centre isn't opened
  // over whatever the user has moved on to. Otherwise this waits until the centre has been left.
  if (!isAllowed && screen.isShown) await screen.push(MineCertificationCenterRoute.to({}));
  // The guard isn't asked a second time, so a visit to the centre ends with false whatever was
  // done there. An allowed user gets true only while the screen is still shown, which keeps the
  // callers from opening a composer for a screen that has gone.
  return isAllowed && screen.isShown;
}

/**
 * These pages have no location, so there is no route to push. The component is loaded first and
 * then put on the stack as an element.
 */
async function openTransactions(screen: ScreenContext, whose: keyof TransactionDetailPages): Promise<void> {
  if (redirectToYouthEducationIfNeeded(screen)) return;
  const page = await screen.container.read(transactionDetailPagesProvider)[whose]();
  // Loading may take a while, and a page that was opened on top in the meantime must not be
  // covered.
  if (screen.isOnTop) await screen.navigator.pushPage(() => createElement(page));
}

/**
 * Tries the known locations one after the other and takes the first that fits, so the order of
 * `ways` matters where two of them would take the same text.
 */
async function openKnown(
  screen: ScreenContext,
  text: string,
  ways: readonly KnownLocation[],
): Promise<boolean> {
  const location = parseLocation(text);
  // A text that can't be parsed and a screen that has gone both end with false before any way is
  // tried.
  if (!location || !screen.isShown) return false;
  for (const way of ways) {
    // A way gets the facade itself and opens its page through the operations above, so the rules
    // for youth mode, network and the rest hold for locations from outside too. It returns nothing
    // when the location isn't one of its own.
    const opened = way(AppRouteFacade, screen, location);
    if (!opened) continue;
    // For a page that was opened, this lasts until it has been left. True means that a way took
    // the location, even if its operation was then held up by a rule, for example by pending
    // network feedback.
    await opened;
    return true;
  }
  // No way wanted it: '/mine/wallet', for example, has an operation of its own but isn't among the
  // known locations.
  return false;
}
