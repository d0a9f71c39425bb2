/**
 * Turns every gift of the room into what is seen of it: a bubble that counts, a line in the chat and a film. However many
 * come at once, bubbles and lines are written once a frame.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { perFrame } from '@/core/state/per-frame';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { GiftChatNotice } from '../../../room/domain/gift-chat-notice';
import { giftNoticesProvider } from '../../../room/state/gift-notices';
import { onNextBroadcast } from '../../../room/state/next-broadcast';
import type { Gift } from '../../domain/gift';
import { isRemoteGiftIconUrl, preferRemote, WaitingGiftIcons } from '../../domain/gift-icon-url';
import { withBadges, withNotice } from '../../domain/gift-notices';
import { comboKey, type GiftSenderInfo } from '../../domain/gift-sender-info';
import {
  emptyTracks,
  type GiftTracks,
  give,
  nextChangeOf,
  pass,
  takeBack,
  withIcon,
} from '../../domain/gift-tracks';
import { giftDisplayProvider } from '../settings/gift-display-settings';
import { giftFilmsProvider } from './gift-films';

/** Several of a gift are counted one by one. */
const STEP_MS = 150;

export interface GivenGift {
  readonly gift: Gift;
  readonly sender: GiftSenderInfo;
  readonly giftIconUrl: string | null;
  readonly quantity: number;
}

/** What is shown of it; one's own gift begins with the bubble alone. */
export interface GiftShowing {
  readonly recordNotice?: boolean;
  readonly playFullscreen?: boolean;
}

/**
 * `left` falls by one with each unit shown, while `given.quantity` keeps the whole number.
 */
interface Batch {
  readonly given: GivenGift;
  readonly recordNotice: boolean;
  left: number;
}

export class GiftPlayManager extends Controller<GiftTracks> {
  /**
   * The newest tracks, ahead of `state` by up to a frame. Each change builds on these; built on
   * `state`, the second of two gifts in one frame would overwrite the first.
   */
  private tracks = emptyTracks;
  private notices: readonly GiftChatNotice[] = [];
  /** What is still being counted, by sender and gift. */
  private readonly counting = new Map<string, Batch[]>();
  private readonly icons = new WaitingGiftIcons();
  private readonly showTracks = perFrame<GiftTracks>((tracks) => {
    this.state = tracks;
  });
  private readonly showNotices = perFrame<readonly GiftChatNotice[]>((notices) => this.chat.show(notices));
  private cancelWait: Cancel = () => {};
  private readonly chat = this.ref.handle(giftNoticesProvider);
  private readonly films = this.ref.handle(giftFilmsProvider);

  protected override build(): GiftTracks {
    this.ref.onDispose(() => {
      this.cancelWait();
      this.showTracks.cancel();
      this.showNotices.cancel();
    });
    return emptyTracks;
  }

  protected override start(): void {
    onNextBroadcast(this.ref, () => {
      // Emptied in place, because a running `countUp` holds the same arrays. It wakes from its
      // pause, finds no batch and removes its key itself; a gift of the new broadcast that comes
      // before that is pushed into the array and shown when the pause ends.
      for (const batches of this.counting.values()) batches.length = 0;
      this.tell([]);
      this.become(emptyTracks);
    });
    this.ref.listen(giftDisplayProvider, ({ disableBubbles }) => disableBubbles && this.become(emptyTracks));
  }

  enqueue(given: GivenGift, { recordNotice = true, playFullscreen = true }: GiftShowing = {}): void {
    const { gift, sender, quantity } = given;
    // Zero would become -1 in `countUp`, miss the end at 0 and be counted on without end.
    if (quantity < 1) return;
    if (playFullscreen) this.films.enqueueFullscreenEffect(gift, quantity, this.isOwn(sender));
    const key = comboKey(sender.id, gift.id);
    const batch: Batch = { given, recordNotice, left: quantity };
    const running = this.counting.get(key);
    // A count that runs for this sender and gift takes the batch in at its end, so its units stay
    // 150 ms apart. Without one, a single gift shows at once and leaves no key, so ten of them in
    // a row aren't slowed down.
    if (running) running.push(batch);
    else if (quantity === 1) this.showOne(batch);
    else void this.countUp(key, [batch]);
  }

  /** For what was shown at once and then not booked. */
  rollbackOptimisticGiftTrack(giftId: string, quantity: number, senderId: string): void {
    if (quantity > 0) this.become(takeBack(this.tracks, comboKey(senderId, giftId), quantity, clock.now()));
  }

  recordGiftChatNotice(gift: Gift, quantity: number, sender: GiftSenderInfo): void {
    if (quantity > 0) this.tell(withNotice(this.notices, { gift, sender, quantity }, clock.now()));
  }

  enrichRecentGiftNoticeBadges(sender: GiftSenderInfo): void {
    this.tell(withBadges(this.notices, sender));
  }

  /** The picture of a gift that is shown already, or will be soon. `giftIds`: all that it may be called. */
  patchSlotGiftIconUrl(url: string | null, giftIds: readonly string[], senderId: string): void {
    if (!isRemoteGiftIconUrl(url)) return;
    const patched = withIcon(this.tracks, { url, giftIds, senderId }, clock.now());
    // No bubble fits yet, so the picture is kept for `showOne`, which asks for it when a gift
    // comes without a remote one.
    if (!patched) return this.icons.remember(senderId, giftIds, url);
    this.icons.forget(senderId, giftIds);
    this.become(patched);
  }

  private async countUp(key: string, batches: Batch[]): Promise<void> {
    this.counting.set(key, batches);
    // The first batch is read anew each round, since `enqueue` may append during the pause. Three
    // units show at 0, 150 and 300 ms; after the last, the loop breaks without a pause and the key
    // goes in the same turn, so no batch can land in a list that nobody reads.
    for (let batch = batches[0]; batch; batch = batches[0]) {
      this.showOne(batch);
      if (--batch.left === 0) batches.shift();
      if (batches.length === 0) break;
      await sleep(STEP_MS);
      // Disposal doesn't end the pause, so the visit may be over by now.
      if (!this.ref.isCurrent) return;
    }
    this.counting.delete(key);
  }

  private showOne({ given: { gift, sender, giftIconUrl }, recordNotice }: Batch): void {
    const now = clock.now();
    // The line comes before the check for bubbles, so the chat counts on when they are turned off.
    if (recordNotice) this.tell(withNotice(this.notices, { gift, sender, quantity: 1 }, now));
    if (this.ref.container.read(giftDisplayProvider).disableBubbles) return;
    const icon = isRemoteGiftIconUrl(giftIconUrl)
      ? giftIconUrl
      : preferRemote(giftIconUrl, this.icons.take(sender.id, gift.id));
    const given = { gift, sender, count: 1, isOwnGift: this.isOwn(sender), giftIconUrl: icon };
    this.become(give(pass(this.tracks, now), given, now));
  }

  private isOwn({ id }: GiftSenderInfo): boolean {
    return id === this.ref.container.read(currentUserIdProvider);
  }

  private tell(notices: readonly GiftChatNotice[]): void {
    // The same array means that nothing has changed, so no write is spent on it.
    if (notices === this.notices || !this.ref.isCurrent) return;
    this.notices = notices;
    this.showNotices(notices);
  }

  private become(tracks: GiftTracks): void {
    // An answer may come when the visit is over.
    if (!this.ref.isCurrent) return;
    this.tracks = tracks;
    this.showTracks(tracks);
    // The old timer belongs to tracks that no longer hold. A new one is set for the next change,
    // and its own `become` sets the one after, until `nextChangeOf` gives null.
    this.cancelWait();
    const next = nextChangeOf(tracks);
    if (next !== null)
      this.cancelWait = clock.after(next - clock.now(), () => this.become(pass(this.tracks, clock.now())));
  }
}

export const giftPlayManagerProvider = provideController('giftPlayManager', () => new GiftPlayManager(), {
  keep: 'visit',
});
