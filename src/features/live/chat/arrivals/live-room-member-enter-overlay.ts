import { type Cancel, clock } from '@/core/async/clock';
import { Controller, provideController } from '@/core/state/provider';
import {
  type ImLiveRoomMemberEnterEnvelope,
  isStaleForOverlay,
} from '@/shared/im/live-room/im-live-room-message-envelope';
import { LiveChatFanClubTagInfo } from '../../room/domain/live-chat-fan-club-tag-info';
import { entryEffectsProvider } from '../../room/state/entry-effects';
import { roomsClubProvider } from '../../room/state/rooms-club';
import { arrivalLimits as limits, UNSEEN_CARD_MS } from '../domain/room-limits';

export interface LiveRoomMemberEnterOverlayEntry {
  /** In the order in which they came. */
  readonly id: number;
  readonly enqueuedAt: number;
  readonly userId: string;
  readonly nickname: string;
  readonly level: number;
  /** Null for who isn't in the anchor's fan club. Its members are greeted first. */
  readonly fanClubTag: LiveChatFanClubTagInfo | null;
}

type Entry = LiveRoomMemberEnterOverlayEntry;

/** Whose card greets them just now. One at a time, nobody twice, and nobody who came too long ago. */
export class LiveRoomMemberEnterOverlay extends Controller<Entry | null> {
  /** The next first. */
  private pending: Entry[] = [];
  private count = 0;
  private cancelEnd: Cancel = () => {};

  protected override build(): null {
    this.ref.onDispose(() => this.cancelEnd());
    return null;
  }

  protected override start(): void {
    this.ref.listen(entryEffectsProvider, (isOn) => {
      if (!isOn) this.clear();
    });
  }

  greet(arrival: ImLiveRoomMemberEnterEnvelope): void {
    const { userId, name: nickname, fanClubName, fanClubLevel, fanClubTheme } = arrival;
    if (isStaleForOverlay(arrival) || !userId || !nickname) return;
    const { container } = this.ref;
    if (!container.read(entryEffectsProvider)) return;
    const theme = fanClubTheme?.startsWith('#') ? fanClubTheme : container.read(roomsClubProvider).color;
    this.enqueue({
      userId,
      nickname,
      level: arrival.level ?? arrival.sender?.level ?? 0,
      fanClubTag: LiveChatFanClubTagInfo.of({
        clubName: fanClubName,
        clubLevel: fanClubLevel,
        themeColor: theme,
      }),
    });
  }

  /** Their card has gone. */
  complete(id: number): void {
    if (this.state?.id !== id) return;
    this.forgetLate();
    this.show(this.pending.shift() ?? null);
  }

  private show(entry: Entry | null): void {
    this.cancelEnd();
    this.state = entry;
    if (entry) this.cancelEnd = clock.after(UNSEEN_CARD_MS, () => this.complete(entry.id));
  }

  private enqueue(who: Omit<Entry, 'id' | 'enqueuedAt'>): void {
    this.forgetLate();
    const isSame = ({ userId }: Entry) => userId === who.userId;
    const known = this.state && isSame(this.state) ? this.state : this.pending.find(isSame);
    // Only the news that somebody belongs to the club changes a card.
    if (known && (known.fanClubTag || !who.fanClubTag)) return;
    const entry = { id: known?.id ?? ++this.count, enqueuedAt: known?.enqueuedAt ?? clock.now(), ...who };
    if (!this.state) this.show(entry);
    else if (known === this.state) this.state = entry;
    else this.pending = withRoom([...this.pending.filter((other) => other !== known), entry].sort(byRank));
  }

  private forgetLate(): void {
    const start = clock.now() - limits.longestWait;
    this.pending = this.pending.filter(({ enqueuedAt }) => enqueuedAt > start);
  }

  private clear(): void {
    this.pending = [];
    this.show(null);
  }
}

const byRank = (a: Entry, b: Entry) =>
  Number(a.fanClubTag === null) - Number(b.fanClubTag === null) || a.id - b.id;

/** When too many wait, the one who came first goes, of those who are in no club as long as there are any. */
function withRoom(entries: Entry[]): Entry[] {
  if (entries.length <= limits.waiting) return entries;
  const last = entries.findIndex(({ fanClubTag }) => fanClubTag === null);
  return entries.toSpliced(Math.max(0, last), 1);
}

export const liveRoomMemberEnterProvider = provideController(
  'liveRoomMemberEnter',
  () => new LiveRoomMemberEnterOverlay(),
  { keep: 'visit' },
);
