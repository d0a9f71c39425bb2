/**
 * Everything that the viewer gives in one visit. A tap counts at once: its diamonds are reserved and its bubble shows. Then the
 * taps go to the service in few requests, one after the other, and what it doesn't book is taken back.
 *
 * It outlives the sheet. What is still on its way when that closes comes to its end here.
 */
import { EventStream } from '@/core/async/event-stream';
import { SerialQueue } from '@/core/async/serial-queue';
import { withTimeOut } from '@/core/async/time-out';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { UnansweredCalls } from '@/core/network/api/unanswered-calls';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  displayedDiamondBalanceProvider,
  isDiamondBalanceKnown,
  refreshDiamondBalance,
  syncDisplayedDiamondBalanceAfterMutation,
} from '@/shared/asset/diamond-balance';
import { roomProvider } from '../../../room/state/room';
import { type GiftSendResult, giftRepositoryProvider } from '../../data/gift-repository';
import { canSend, type Gift } from '../../domain/gift';
import { LiveGiftSendMergeBuffer } from '../../domain/live-gift-send-merge-buffer';
import { OwnGiftEchoes } from '../../domain/own-gift-echoes';
import { ObservableCount } from '../combo-button/combo-count';
import { type GivenGift, giftPlayManagerProvider } from '../play/gift-play-manager';
import { scoreLevelProvider } from '../score-level/score-level';
import { localGiftSender } from './local-gift-sender';

/** How long the next request waits for what the service says of one that had no answer. */
const LONGEST_DOUBT_MS = 1500;

export interface GiftSending {
  /** The gift whose combo button is shown. */
  readonly comboGiftId: string | null;
  readonly isSending: boolean;
}

/** What the viewer has to be told. */
export type GiftTrouble =
  /** `again` is what had been shown already and goes on once there are diamonds. */
  | {
      readonly type: 'tooFewDiamonds';
      readonly again: { readonly gift: Gift; readonly count: number } | null;
    }
  | { readonly type: 'partlyPaid' | 'notForSale' | 'undelivered' };

/** One gift that is tapped again and again, until another one is or the combo ends. */
interface Combo {
  readonly gift: Gift;
  readonly recordId: string | null;
  readonly buffer: LiveGiftSendMergeBuffer;
}

export class LiveGiftSendController extends Controller<GiftSending> {
  readonly comboCount = new ObservableCount();
  readonly troubles = new EventStream<GiftTrouble>();
  private combo: Combo | null = null;
  /** Diamonds of taps that the service hasn't answered yet. */
  private reserved = 0;
  private readonly requests = new SerialQueue();
  private readonly echoes = new OwnGiftEchoes();
  /** Whoever sees a gift fail gives it again, and pays once. Much later it is another one, which the room is to see. */
  private readonly unanswered = new UnansweredCalls();
  private isBalanceInDoubt = false;
  private readonly userId = this.ref.container.read(currentUserIdProvider);
  private readonly room = this.ref.handle(roomProvider);
  private readonly repository = this.ref.handle(giftRepositoryProvider);
  private readonly plays = this.ref.handle(giftPlayManagerProvider);

  protected override build(): GiftSending {
    return { comboGiftId: null, isSending: false };
  }

  protected override start(): void {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.isBalanceInDoubt) void this.readBalance();
    });
  }

  /** One tap. True when it counts. */
  hit(gift: Gift): boolean {
    if (!canSend(gift)) return this.refuse({ type: 'notForSale' });
    // What had no answer may be paid already, and costs nothing when it is given again.
    if (this.unanswered.isEmpty && this.balance < this.reserved + gift.price)
      return this.refuse({ type: 'tooFewDiamonds', again: null });
    const combo = this.comboOf(gift);
    this.reserved += gift.price;
    this.comboCount.set(this.comboCount.count + 1);
    if (this.state.comboGiftId !== gift.id) this.state = { ...this.state, comboGiftId: gift.id };
    const { container } = this.ref;
    const given = {
      gift,
      sender: localGiftSender(container),
      giftIconUrl: gift.coverImageUrl || null,
      quantity: 1,
    };
    this.plays.enqueue(given, { recordNotice: false, playFullscreen: false });
    combo.buffer.onHit();
    return true;
  }

  /** The finger rests, and the combo goes on. */
  flush(): void {
    this.combo?.buffer.forceFlush({ endsSession: false });
  }

  /** Nothing more is added. What was tapped is sent. */
  endCombo(): void {
    this.combo?.buffer.forceFlush({ endsSession: true });
    this.forgetCombo();
  }

  /** The room was told of a gift of the viewer's own, which is shown here already unless it comes from another phone. */
  hearOwnGift(given: GivenGift): void {
    // It may be one that had no answer.
    if (!this.unanswered.isEmpty) void this.readBalance();
    const show = () => this.plays.enqueue(given, { playFullscreen: false });
    this.echoes.hear(given.gift.id, given.quantity, show);
    if (this.requests.size === 0) this.echoes.settle();
  }

  /** Where nobody could say yet how many there are, the service has the last word. */
  private get balance(): number {
    const { container } = this.ref;
    return isDiamondBalanceKnown(container)
      ? container.read(displayedDiamondBalanceProvider)
      : Number.POSITIVE_INFINITY;
  }

  private refuse(trouble: GiftTrouble): false {
    this.troubles.emit(trouble);
    return false;
  }

  private comboOf(gift: Gift): Combo {
    // What is given at another price is paid apart.
    if (this.combo?.gift.id === gift.id && this.combo.gift.price === gift.price) return this.combo;
    this.endCombo();
    const buffer = new LiveGiftSendMergeBuffer((count) => this.requests.add(() => this.send(combo, count)));
    const combo: Combo = { gift, recordId: this.room.state.record?.liveRecordId ?? null, buffer };
    this.combo = combo;
    return combo;
  }

  private forgetCombo(): void {
    this.combo = null;
    this.comboCount.set(0);
    if (this.state.comboGiftId !== null) this.state = { ...this.state, comboGiftId: null };
  }

  private async send(combo: Combo, count: number): Promise<void> {
    const { gift, recordId } = combo;
    const { visit, record } = this.room.state;
    if (!visit || !this.room.isCurrent || !recordId || record?.liveRecordId !== recordId || !record.canGift) {
      this.takeBack(combo, count);
      return this.troubles.emit({ type: 'undelivered' });
    }
    const { roomId } = visit;
    const whole = { liveRoomId: roomId, receiverId: roomId, liveRecordId: recordId, giftId: gift.id, count };
    // Diamonds may have gone elsewhere since the taps.
    const paid = this.unanswered.has(whole) ? count : Math.min(count, Math.floor(this.balance / gift.price));
    if (paid < count)
      this.runShort(
        combo,
        count - paid,
        paid > 0 ? { type: 'partlyPaid' } : { type: 'tooFewDiamonds', again: { gift, count } },
      );
    if (paid === 0) return;

    this.state = { ...this.state, isSending: true };
    const order = { ...whole, count: paid };
    const isGivenAgain = this.unanswered.has(order);
    const { outcome, balances } = await this.repository.sendGift(order, this.unanswered);
    // The first answer, which comes again, knows nothing of what has happened to the diamonds since.
    const result = { outcome, balances: isGivenAgain ? [] : balances };
    await this.settle(combo, paid, result, () => this.unanswered.forget(order));
    this.state = { ...this.state, isSending: false };
    this.echoes.settle();
  }

  /** `forget`: an order without an answer turns out to be booked. */
  private async settle(
    combo: Combo,
    count: number,
    { outcome, balances }: GiftSendResult,
    forget: () => void,
  ): Promise<void> {
    const { gift } = combo;
    switch (outcome) {
      case 'success':
        this.echoes.answered(gift.id, count);
        await this.readBalance(balances);
        this.release(gift, count);
        return this.book(gift, count);
      case 'insufficientDiamondBalance':
        await this.readBalance();
        return this.runShort(combo, count, { type: 'tooFewDiamonds', again: null });
      case 'refused':
        return this.takeBack(combo, count);
      case 'unanswered': {
        await this.readBalance();
        const isBooked = this.echoes.wasBooked(gift.id, count, () => {
          forget();
          this.showLateGift(gift, count);
        });
        if (!isBooked) {
          this.takeBack(combo, count);
          return this.tellFailure();
        }
        forget();
        this.release(gift, count);
        this.book(gift, count);
      }
    }
  }

  /** Also when the sheet has been closed. */
  private tellFailure(): void {
    const words = pick('送礼失败，请稍后重试', 'Failed to send the gift, please try again later');
    if (this.isStillSignedIn) this.ref.container.handle(globalErrorProvider).reportError(words);
  }

  /** An answer may come when another user has signed in. */
  private get isStillSignedIn(): boolean {
    return this.ref.container.read(currentUserIdProvider) === this.userId;
  }

  /** Takes back what can't be paid, and with it what has been tapped since. */
  private runShort(combo: Combo, count: number, trouble: GiftTrouble): void {
    this.takeBack(combo, count + combo.buffer.drop());
    if (combo === this.combo) this.forgetCombo();
    this.troubles.emit(trouble);
  }

  private takeBack(combo: Combo, count: number): void {
    const { gift } = combo;
    this.release(gift, count);
    this.plays.rollbackOptimisticGiftTrack(gift.id, count, localGiftSender(this.ref.container).id);
    if (combo !== this.combo) return;
    if (this.comboCount.count > count) this.comboCount.set(this.comboCount.count - count);
    else this.forgetCombo();
  }

  private release(gift: Gift, count: number): void {
    this.reserved = Math.max(0, this.reserved - gift.price * count);
  }

  /** The chat says only what is booked. */
  private book(gift: Gift, count: number): void {
    const { container } = this.ref;
    this.plays.recordGiftChatNotice(gift, count, localGiftSender(container));
    if (this.isStillSignedIn) container.handle(scoreLevelProvider).applyGiftExp(gift.price * count);
  }

  /** It had been taken back already. */
  private showLateGift(gift: Gift, count: number): void {
    const sender = localGiftSender(this.ref.container);
    const given = { gift, sender, giftIconUrl: gift.coverImageUrl || null, quantity: count };
    this.plays.enqueue(given, { playFullscreen: false });
  }

  /** Nobody waits long for it: what couldn't be read now is read when the network is back. */
  private async readBalance(balances: GiftSendResult['balances'] = []): Promise<void> {
    const { container } = this.ref;
    this.isBalanceInDoubt = true;
    const reading = balances.length
      ? syncDisplayedDiamondBalanceAfterMutation(container, balances)
      : refreshDiamondBalance(container);
    const known = reading.then(
      () => {
        this.isBalanceInDoubt = false;
      },
      (error) => Log.w('[LiveGiftSend] the balance is unknown after a gift', error),
    );
    await withTimeOut(known, LONGEST_DOUBT_MS).catch(() => {});
  }
}

export const liveGiftSendControllerProvider = provideController(
  'liveGiftSendController',
  () => new LiveGiftSendController(),
  { keep: 'visit' },
);
