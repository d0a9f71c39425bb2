/*
 * Leads a viewer from the wish for a ticket to its outcome. `buyTicket` asks for an account and
 * lets one purchase run per room, `buyFor` tells the room when buying begins and how it ends, and
 * `offer` loads the tickets and hands the sheet the callbacks it works with. The callbacks share
 * the repository and the two refreshers, so that the room's access is read anew before a purchase
 * counts as done. After a wait the room may no longer be current, which is why that is asked again
 * before acting on it.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { recordIdOf } from '../../room/domain/room-facts';
import { isInRoom } from '../../room/domain/room-stages';
import { admissionOf } from '../../room/domain/viewer-access';
import { infoRefreshProvider } from '../../room/state/info-refresh';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { type Room, roomProvider } from '../../room/state/room';
import { liveTicketRepositoryProvider } from '../../tickets/data/live-ticket-repository';
import { isMonthly, type LiveTicketOption, offersOf } from '../../tickets/domain/live-ticket-option';
import {
  type LiveTicketPurchaseOutcome,
  showLiveTicketPurchaseSheet,
} from '../../tickets/presentation/purchase/show-live-ticket-purchase-sheet';
import { leaveRoomPage } from '../leave-room';
import { welcomeMonthly } from './monthly-greeting';
import { viewerEntryProvider } from './viewer-entry';

/** A preview may end while its viewer looks at the tickets: the gate doesn't offer them a second time. */
const purchases = new SingleFlight<Room>();

/** Offers the room's tickets. At the gate, whoever has bought one enters; in a preview the picture just goes on. */
export async function buyTicket(screen: ScreenContext): Promise<LiveTicketPurchaseOutcome> {
  const { container } = screen;
  // With another account the room is visited anew.
  if (container.read(currentUserIdProvider) === null) {
    await AppRouteFacade.pushLogin(screen);
    return 'dismissed';
  }
  const room = container.handle(roomProvider);
  // Keyed by the room: a call that comes while another is running gets that one's outcome, and the
  // sheet opens over the first caller's screen.
  return purchases.run(room, () => buyFor(screen, room));
}

async function buyFor(screen: ScreenContext, room: Room): Promise<LiveTicketPurchaseOutcome> {
  const entry = screen.container.handle(viewerEntryProvider);
  // Read before any waiting, as a preview that ends meanwhile would make this true for a sheet
  // that was opened over the picture.
  const isAtGate = room.state.preview === null;
  room.change('buying begun');
  const outcome = await offer(screen, room, isAtGate);
  if (!room.isCurrent) return outcome;
  // The stage is read now instead of relying on `isAtGate`. If a preview has run out during the
  // purchase, the buyer is at the gate by now and has to enter, with all the checks of `enter`; if
  // it is still running, 'buying stopped' is enough.
  if (outcome === 'exitLive') leaveRoomPage(screen);
  else if (outcome === 'purchased' && !isInRoom(room.state.stage)) await entry.enter(screen);
  else room.change('buying stopped');
  return outcome;
}

async function offer(
  screen: ScreenContext,
  room: Room,
  isAtGate: boolean,
): Promise<LiveTicketPurchaseOutcome> {
  const { container } = screen;
  const roomId = room.state.visit?.roomId ?? '';
  const liveRecordId = recordIdOf(room.state);
  const say = (zh: string, en: string) => container.handle(globalErrorProvider).reportError(pick(zh, en));
  if (!liveRecordId) {
    say('购票失败，请稍后重试', 'Ticket purchase failed. Please try again later.');
    return 'dismissed';
  }
  const tickets = container.handle(liveTicketRepositoryProvider);
  const info = container.handle(infoRefreshProvider);
  const record = container.handle(recordRefreshProvider);
  // A function and not a list, because the sheet is given it too and can ask for the offers again.
  const readOffers = async () => offersOf(await tickets.listConfigs({ roomId }));
  // The repository has said it already when there is no answer.
  const offers = await readOffers().catch(() => null);
  // Null means that the list failed and ends silently here; an empty list is an answer and gets
  // its own message below.
  if (!offers || !room.isCurrent || !screen.isShown) return 'dismissed';
  // Whoever is still let in may have gone on to something else meanwhile.
  if (room.state.preview && !screen.isOnTop) return 'dismissed';
  if (offers.length === 0) {
    say('暂无可购买门票', 'No tickets available');
    return 'dismissed';
  }

  // Never rejects: a failed query counts as no ticket, and the callers have to look at the room's
  // access for a second opinion.
  const hasTicket = async (): Promise<boolean> => {
    try {
      return (await tickets.getPermission({ roomId, liveRecordId })).hasPermission;
    } catch (error) {
      Log.w('[LiveController] permission 查询失败，回退 Runtime v2', error);
      return false;
    }
  };
  // The room's info is read again before this answers true, so that whoever acts on the answer
  // finds the new access in place.
  const isLetIn = async () => {
    if (!(await hasTicket())) return false;
    await info.readAgain();
    return true;
  };
  // True when the viewer has access, false when the purchase went through but nothing confirms it,
  // and an error when the purchase itself failed and the room isn't free either.
  const buy = async ({ configId, ticketTypeCode }: LiveTicketOption): Promise<boolean> => {
    const isPass = isMonthly({ ticketTypeCode });
    // Anything but a monthly ticket with a version ends up as undefined, so a single ticket is
    // bought without one.
    const monthlyTicketVersion = (isPass && room.state.info?.monthlyTicketVersion) || undefined;
    try {
      await tickets.purchase({ roomId, liveRecordId, configId, ticketTypeCode, monthlyTicketVersion });
    } catch (error) {
      // The viewer may have been let in for nothing, or the monthly ticket is another one by now.
      await info.readAgain();
      if (admissionOf(room.state.access) === 'free') return true;
      throw error;
    }
    // Either source is enough. If the permission query fails, `isConfirmed` is false, but a
    // refreshed room with `entitled` true still lets the purchase count; only when both say no is
    // the viewer told of a failed check.
    const [isConfirmed] = await Promise.all([hasTicket(), info.readAgain()]);
    await record.refreshLiveRuntimeV2FromDirty();
    if (!isConfirmed && !room.state.access.entitled) {
      say('门票权限校验失败，请稍后重试', 'Ticket permission check failed. Please try again later.');
      return false;
    }
    if (isPass) welcomeMonthly(screen);
    return true;
  };
  // At the gate a tap beside the sheet doesn't close it; over a preview it does.
  return showLiveTicketPurchaseSheet(screen, {
    offers,
    isLetIn,
    readOffers,
    buy,
    barrierDismissible: !isAtGate,
  });
}
