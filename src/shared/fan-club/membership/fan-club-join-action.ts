/** Joins a club or renews the membership, for diamonds. */
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { UnansweredCalls } from '@/core/network/api/unanswered-calls';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { isRefusal } from '@/core/network/refusal';
import type { Container } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { refreshDiamondBalance } from '../../asset/diamond-balance';
import { fanClubHomeProvider } from '../fan-club-home';
import { fanClubMembersControllerProvider } from '../fan-club-members';
import { fanClubMyListProvider } from '../fan-club-my-list';
import { fanClubRepositoryProvider } from '../fan-club-repository';
import { diamondPayAmountOf } from '../fan-club-tier';
import { newFanClubRequestNo } from '../new-fan-club-request-no';
import { bookedMembershipProvider } from './booked-membership';

export type FanClubJoinActionOutcome = 'success' | 'failure' | 'insufficientDiamondBalance';

export interface FanClubOrder {
  readonly anchorId: string;
  readonly tier: FanClubTierDto;
  /** Where the user is; null outside any room. */
  readonly room: { readonly roomId: string; readonly liveRecordId: string } | null;
}

type Way = 'joinFanClub' | 'renewFanClub';

const BOOKED = 1;
const SAME_WISH_MS = 86_400_000;

/** Its value tells whether an order is on its way. There is never more than one. */
export class FanClubJoinActionController extends Controller<boolean> {
  /** By club. */
  private readonly unanswered = new Map<string, UnansweredCalls>();

  protected override build(): boolean {
    return false;
  }

  join(order: FanClubOrder): Promise<FanClubJoinActionOutcome> {
    return this.submit('joinFanClub', order);
  }

  renew(order: FanClubOrder): Promise<FanClubJoinActionOutcome> {
    return this.submit('renewFanClub', order);
  }

  /** Ends with the user as no member any more: whoever joins again then wants something new. */
  async quit(anchorId: string): Promise<void> {
    await this.ref.container.handle(fanClubRepositoryProvider).quitFanClub({ anchorId });
    this.unanswered.delete(anchorId);
    if (this.ref.isCurrent) await readClubAgain(this.ref.container, anchorId);
  }

  /** The user has been told of a failure. */
  private async submit(how: Way, order: FanClubOrder): Promise<FanClubJoinActionOutcome> {
    if (this.state) return 'failure';
    this.state = true;
    try {
      return await this.pay(how, order);
    } finally {
      this.state = false;
    }
  }

  private async pay(how: Way, { anchorId, tier, room }: FanClubOrder): Promise<FanClubJoinActionOutcome> {
    const { container } = this.ref;
    const unanswered = this.unanswered.get(anchorId) ?? new UnansweredCalls(SAME_WISH_MS);
    this.unanswered.set(anchorId, unanswered);
    const order = { how, tierId: tier.id ?? '' };
    const price = diamondPayAmountOf(tier);
    // Where the balance can't be read, the service has the last word; also of an order that may be paid already.
    const mayBeShort = price > 0 && !unanswered.has(order);
    if (mayBeShort && (await refreshDiamondBalance(container).catch(() => price)) < price)
      return 'insufficientDiamondBalance';
    if (!this.ref.isCurrent) return 'failure';

    try {
      const booked = await unanswered.make(order, (callNumber) =>
        container.handle(fanClubRepositoryProvider)[how]({
          anchorId,
          tierId: order.tierId,
          requestNo: newFanClubRequestNo(callNumber),
          joinLiveRoomId: room?.roomId,
          joinLiveRecordId: room?.liveRecordId,
        }),
      );
      if (!this.ref.isCurrent) return 'failure';
      if (booked.status !== BOOKED) {
        // An answer like any other for the repository.
        const words = pick('操作失败，请稍后重试', 'Operation failed, please try again later');
        container.handle(globalErrorProvider).reportError(words);
        return 'failure';
      }
      // Whoever orders something else after this wants more, also if it is what had no answer.
      this.unanswered.delete(anchorId);
      container.handle(bookedMembershipProvider).emit({ anchorId, ...booked });
      await readClubAgain(container, anchorId);
      return 'success';
    } catch (error) {
      if (isRefusal(error) && LiveBusinessErrorCodes.isInsufficientDiamondBalance(error))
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

/** Whatever shows the club, its members, the user's clubs or their diamonds. */
async function readClubAgain(container: Container, anchorId: string): Promise<void> {
  void refreshDiamondBalance(container);
  if (container.exists(fanClubMyListProvider)) void container.handle(fanClubMyListProvider).refreshSilently();
  await Promise.all([
    container.handle(fanClubHomeProvider(anchorId)).refreshSilently(),
    container.handle(fanClubMembersControllerProvider(anchorId)).refreshSilently(),
  ]);
}
