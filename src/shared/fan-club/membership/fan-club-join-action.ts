/** Joins a club or renews the membership, for diamonds. */
import { clock } from '@/core/async/clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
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

/** An order whose answer hasn't come. */
interface Wish {
  readonly requestNo: string;
  readonly at: number;
  /** Until when the user was a member before it; what the club says is another time once it is booked. */
  readonly endBefore: string | null;
}

const BOOKED = 1;
/** Whoever orders the same again later than this wants more of it. */
const SAME_WISH_MS = 86_400_000;

/** Its value tells whether an order is on its way. There is never more than one. */
export class FanClubJoinActionController extends Controller<boolean> {
  /** By club and what was ordered. Whoever orders the same again after a lost answer asks for the same booking. */
  private readonly unanswered = new Map<string, Map<string, Wish>>();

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
    const ordered = `${how} ${tier.id}`;
    const wishes = this.unanswered.get(anchorId) ?? new Map<string, Wish>();
    this.unanswered.set(anchorId, wishes);
    const now = clock.now();
    if (now - (wishes.get(ordered)?.at ?? now) >= SAME_WISH_MS) wishes.delete(ordered);
    if (wishes.has(ordered)) {
      await readClubAgain(container, anchorId);
      if (!this.ref.isCurrent) return 'failure';
      // It was booked all the same, and its number is used up.
      if (this.settle(anchorId)) return 'success';
    }
    const price = diamondPayAmountOf(tier);
    // Where the balance can't be read, the service has the last word.
    if (price > 0 && (await refreshDiamondBalance(container).catch(() => price)) < price)
      return 'insufficientDiamondBalance';
    if (!this.ref.isCurrent) return 'failure';

    const wish = wishes.get(ordered) ?? {
      requestNo: newFanClubRequestNo(),
      at: now,
      endBefore: endOf(container, anchorId),
    };
    wishes.set(ordered, wish);
    try {
      const booked = await container.handle(fanClubRepositoryProvider)[how]({
        anchorId,
        tierId: tier.id ?? '',
        requestNo: wish.requestNo,
        joinLiveRoomId: room?.roomId,
        joinLiveRecordId: room?.liveRecordId,
      });
      wishes.delete(ordered);
      if (!this.ref.isCurrent) return 'failure';
      if (booked.status !== BOOKED) {
        // An answer like any other for the repository.
        const words = pick('操作失败，请稍后重试', 'Operation failed, please try again later');
        container.handle(globalErrorProvider).reportError(words);
        return 'failure';
      }
      // Whether others without an answer were booked is told by the end of the membership, which has moved now.
      wishes.clear();
      container.handle(bookedMembershipProvider).emit({ anchorId, ...booked });
      await readClubAgain(container, anchorId);
      return 'success';
    } catch (error) {
      if (isRefusal(error)) {
        wishes.delete(ordered);
        if (LiveBusinessErrorCodes.isInsufficientDiamondBalance(error)) return 'insufficientDiamondBalance';
      }
      // It may have been booked all the same.
      if (this.ref.isCurrent) void readClubAgain(container, anchorId);
      return 'failure';
    }
  }

  /** Answers whether the club shows that an order without an answer has been booked. Such a number is never used again. */
  private settle(anchorId: string): boolean {
    const end = endOf(this.ref.container, anchorId);
    const wishes = this.unanswered.get(anchorId) ?? new Map<string, Wish>();
    const booked = [...wishes].filter(([, { endBefore }]) => end !== null && end !== endBefore);
    for (const [ordered] of booked) wishes.delete(ordered);
    return booked.length > 0;
  }
}

export const fanClubJoinActionControllerProvider = provideController(
  'fanClubJoinActionControllerProvider',
  () => new FanClubJoinActionController(),
  { keep: 'account' },
);

/** Until when the user is a member, as far as anybody has looked; null for who isn't one. */
function endOf(container: Container, anchorId: string): string | null {
  const home = container.peek(fanClubHomeProvider(anchorId))?.data;
  return home?.isMember ? home.memberExpireTime : null;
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
