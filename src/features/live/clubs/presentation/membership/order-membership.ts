import { pick } from '@/core/l10n/pick';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import type { Container } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { offerDiamonds } from '@/shared/asset/diamond-recharge-sheet';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import {
  type FanClubOrder,
  fanClubJoinActionControllerProvider,
} from '@/shared/fan-club/membership/fan-club-join-action';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { renewalNotice } from '../../../chat/domain/named-notices';
import { recordIdOf } from '../../../room/domain/room-facts';
import { ownNoticeSignal } from '../../../room/signals/own-notice';
import { roomProvider } from '../../../room/state/room';

/** What the user decided on a sheet of the visited room's club. */
export interface MembershipWish {
  readonly anchorId: string;
  readonly tier: FanClubTierDto;
  readonly isRenewal: boolean;
}

/** Books it, and tells the user and the room. Answers whether they are a member now. */
export async function orderMembership(screen: ScreenContext, wish: MembershipWish): Promise<boolean> {
  const { anchorId, tier, isRenewal } = wish;
  if (!(await ensureCommunityLogin(screen))) return false;
  const { container } = screen;
  const room = visitedRoom(container);
  if (!room) return false;
  const action = container.handle(fanClubJoinActionControllerProvider);
  const order = { anchorId, tier, room };
  const outcome = await (isRenewal ? action.renew(order) : action.join(order));
  if (outcome === 'insufficientDiamondBalance' && screen.isShown) {
    const hasBought = await offerDiamonds(screen);
    return hasBought && screen.isShown && orderMembership(screen, wish);
  }
  if (outcome !== 'success') return false;
  // Whoever has closed the sheet may be in another room by now.
  if (!screen.isShown) return true;
  if (isRenewal) tellRoom(container, anchorId);
  const message = isRenewal
    ? pick('续费真爱团成功', 'Fan club renewed successfully')
    : pick('加入真爱团成功', 'Joined fan club successfully');
  MvToast.show(screen, message);
  return true;
}

function visitedRoom(container: Container): FanClubOrder['room'] {
  const room = container.read(roomProvider);
  const liveRecordId = recordIdOf(room);
  return room.visit && liveRecordId ? { roomId: room.visit.roomId, liveRecordId } : null;
}

/** Of a join the service tells the room itself. A club without a name has nothing to be told by. */
function tellRoom(container: Container, anchorId: string): void {
  const home = container.peek(fanClubHomeProvider(anchorId))?.data;
  const club = home?.clubName?.trim() || container.read(roomProvider).info?.anchorUser?.nickName?.trim();
  if (club) container.handle(ownNoticeSignal).post(renewalNotice(club));
}
