/** Joins a club or renews the membership, for diamonds. */
import { clock } from '@/core/async/clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import type { Container } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { fanClubMyListProvider } from '@/shared/fan-club/fan-club-my-list';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';
import { diamondPayAmountOf } from '@/shared/fan-club/fan-club-tier';
import { newFanClubRequestNo } from '@/shared/fan-club/new-fan-club-request-no';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { ownStandingProvider } from '../../../room/state/own-standing';
import { roomProvider } from '../../../room/state/room';

export type FanClubJoinActionOutcome = 'success' | 'failure' | 'insufficientDiamondBalance';

export interface FanClubOrder {
  readonly anchorId: string;
  readonly tier: FanClubTierDto;
  /** Where the user is; null outside any room. */
  readonly room: { readonly roomId: string; readonly liveRecordId: string } | null;
}

const BOOKED = 1;
/** Whoever orders the same again later than this wants more of it. */
const SAME_WISH_MS = 86_400_000;

/** Its value tells whether an order is on its way. There is never more than one. */
export class FanClubJoinActionController extends Controller<boolean> {
  /** By what was ordered. Whoever orders the same again after a lost answer asks for the same booking. */
  private readonly unanswered = new Map<string, { readonly requestNo: string; readonly at: number }>();

  protected override build(): boolean {
    return false;
  }

  join(order: FanClubOrder): Promise<FanClubJoinActionOutcome> {
    return this.submit('joinFanClub', order);
  }

  renew(order: FanClubOrder): Promise<FanClubJoinActionOutcome> {
    return this.submit('renewFanClub', order);
  }

  /** The user has been told of a failure. */
  private async submit(
    how: 'joinFanClub' | 'renewFanClub',
    order: FanClubOrder,
  ): Promise<FanClubJoinActionOutcome> {
    if (this.state) return 'failure';
    this.state = true;
    try {
      return await this.pay(how, order);
    } finally {
      this.state = false;
    }
  }

  private async pay(
    how: 'joinFanClub' | 'renewFanClub',
    { anchorId, tier, room }: FanClubOrder,
  ): Promise<FanClubJoinActionOutcome> {
    const { container } = this.ref;
    const price = diamondPayAmountOf(tier);
    // Where the balance can't be read, the service has the last word.
    if (price > 0 && (await refreshDiamondBalance(container).catch(() => price)) < price)
      return 'insufficientDiamondBalance';
    if (!this.ref.isCurrent) return 'failure';

    const ordered = [how, anchorId, tier.id].join(' ');
    const now = clock.now();
    const before = this.unanswered.get(ordered);
    const wish =
      before && now - before.at < SAME_WISH_MS ? before : { requestNo: newFanClubRequestNo(), at: now };
    this.unanswered.set(ordered, wish);
    try {
      const booked = await container.handle(fanClubRepositoryProvider)[how]({
        anchorId,
        tierId: tier.id ?? '',
        requestNo: wish.requestNo,
        joinLiveRoomId: room?.roomId,
        joinLiveRecordId: room?.liveRecordId,
      });
      this.unanswered.delete(ordered);
      if (!this.ref.isCurrent) return 'failure';
      if (booked.status !== BOOKED) {
        // An answer like any other for the repository.
        const words = pick('操作失败，请稍后重试', 'Operation failed, please try again later');
        container.handle(globalErrorProvider).reportError(words);
        return 'failure';
      }
      if (isHostHere(container, anchorId)) wearBadge(container, anchorId, booked);
      await readClubAgain(container, anchorId);
      return 'success';
    } catch (error) {
      const refusal = error instanceof ApiException && !error.isTechnical ? error : null;
      if (refusal) this.unanswered.delete(ordered);
      if (refusal && LiveBusinessErrorCodes.isInsufficientDiamondBalance(refusal))
        return 'insufficientDiamondBalance';
      // It may have been booked all the same.
      if (this.ref.isCurrent) void readClubAgain(container, anchorId);
      return 'failure';
    }
  }
}

export const fanClubJoinActionControllerProvider = provideController(
  'fanClubJoinActionControllerProvider',
  () => new FanClubJoinActionController(),
  { keep: 'account' },
);

/** The order may be for another club than that of the room which is open. */
function isHostHere(container: Container, anchorId: string): boolean {
  const room = container.read(roomProvider);
  return room.visit?.role === 'audience' && anchorIdOf(room) === anchorId;
}

/** At once: what the user has said already shows it too. */
function wearBadge(
  container: Container,
  anchorId: string,
  booked: { readonly memberLevel: number | null; readonly themeColor: string | null },
): void {
  const { info } = container.read(roomProvider);
  const clubName = container.peek(fanClubHomeProvider(anchorId))?.data?.clubName?.trim() || info?.clubName;
  container.handle(ownStandingProvider).wearClub({
    clubName,
    clubLevel: booked.memberLevel,
    themeColor: info?.themeColor?.trim() || booked.themeColor,
  });
}

/** Whatever shows the club, its members, the user's clubs or their diamonds. */
async function readClubAgain(container: Container, anchorId: string): Promise<void> {
  refreshDiamondBalance(container).catch((error) =>
    Log.w('[FanClubJoin] the balance is unknown after an order', error),
  );
  if (container.exists(fanClubMyListProvider)) void container.handle(fanClubMyListProvider).refreshSilently();
  await Promise.all([
    container.handle(fanClubHomeProvider(anchorId)).refreshSilently(),
    container.handle(fanClubMembersControllerProvider(anchorId)).refreshSilently(),
  ]);
}
