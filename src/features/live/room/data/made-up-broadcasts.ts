/** The record runtime as an anchor's devices see it, for tests: one broadcast at a time, and one device that holds it. */
import type {
  LiveControlGrantV2,
  LiveRecordRuntimeV2Api,
  LiveRuntimeSnapshotV2,
} from '@/core/network/api/live/live-record-runtime-v2-api';
import { ApiException } from '@/core/network/api-exception';
import { liveRecord } from '../state/open-test-room';

/**
 * One device's control of a broadcast. PENDING waits for a picture, ACTIVE may stop the broadcast,
 * NONE is lost or cancelled.
 */
interface Hold {
  readonly id: string;
  status: 'PENDING' | 'ACTIVE' | 'NONE';
}
interface Broadcast {
  readonly id: string;
  /**
   * Open for at most one broadcast at a time, because `start` closes the former before it adds
   * another.
   */
  isOpen: boolean;
  /** A first picture has come. */
  isSeen: boolean;
  /**
   * Lost holds stay in the list, so the ids, made from its length, don't repeat within a
   * broadcast.
   */
  readonly holds: Hold[];
}

/**
 * The fields after the spread replace those of the shared test record.
 */
const snapshotOf = ({ id, isSeen }: Broadcast): LiveRuntimeSnapshotV2 => ({
  ...liveRecord,
  liveRecordId: id,
  liveState: isSeen ? 'LIVE' : 'PREPARING',
  playbackUrl: null,
});

const summary = {
  publishedAt: null,
  liveDurationSeconds: 0,
  viewerCount: 0,
  peakOnlineCount: 0,
  totalViews: 0,
  newFollowers: 0,
  gifterCount: 0,
  giftIncome: 0,
  ticketRevenue: 0,
  ticketBuyerCount: 0,
};

export class MadeUpBroadcasts {
  /**
   * Ended ones stay too, which keeps the numbering going: b1, then b2.
   */
  readonly all: Broadcast[] = [];
  /**
   * The first answer to each request number, for `once`.
   */
  private readonly done = new Map<string, unknown>();

  get open(): Broadcast | null {
    return this.all.find(({ isOpen }) => isOpen) ?? null;
  }

  /** Of whoever waits to take over, or of who has just begun. */
  pictureComes(): void {
    if (this.open) this.open.isSeen = true;
    const holds = this.open?.holds ?? [];
    const next = holds.find(({ status }) => status === 'PENDING');
    // With nobody waiting, the picture belongs to whoever holds the broadcast already, and no hold
    // changes.
    if (!next) return;
    // All are cleared before the next one is set, so exactly one is ACTIVE afterwards.
    for (const hold of holds) hold.status = 'NONE';
    next.status = 'ACTIVE';
  }

  readonly api: LiveRecordRuntimeV2Api = {
    start: async ({ requestNo, restartCurrent }) =>
      this.once(requestNo, () => {
        // Answers with the running broadcast but no grant; the caller has to ask again with
        // `restartCurrent`, under a new request number, or `once` repeats this answer.
        if (this.open && !restartCurrent) return this.opened('ACTIVE_RECORD_EXISTS', this.open, null);
        if (this.open) this.open.isOpen = false;
        const broadcast: Broadcast = {
          id: `b${this.all.length + 1}`,
          isOpen: true,
          isSeen: false,
          holds: [],
        };
        this.all.push(broadcast);
        // Active at once, unlike a takeover, which waits for `pictureComes`.
        return this.opened('CREATED', broadcast, this.hold(broadcast, 'ACTIVE'));
      }),
    continueLive: async ({ requestNo, controlToken, liveRecordId, takeoverConfirmed }) =>
      this.once(requestNo, () => {
        const broadcast = this.running(liveRecordId);
        const held = holdOf(broadcast, controlToken);
        // A device whose takeover is still PENDING also continues, and its grant says PENDING
        // again.
        if (held && held.status !== 'NONE') return this.opened('CONTINUED', broadcast, held);
        if (!takeoverConfirmed) return this.opened('TAKEOVER_CONFIRMATION_REQUIRED', broadcast, null);
        // The former holder stays ACTIVE until the new device's picture comes, so cancelling
        // leaves it in control.
        return this.opened('TAKEN_OVER', broadcast, this.hold(broadcast, 'PENDING'));
      }),
    cancelTakeover: async ({ requestNo, controlToken, liveRecordId }) =>
      this.once(requestNo, () => {
        const held = holdOf(this.running(liveRecordId), controlToken);
        // Too late to cancel: the picture has come and the hold has moved.
        if (held?.status === 'ACTIVE') return { resultType: 'ALREADY_ACTIVATED', cancelled: false } as const;
        if (held) held.status = 'NONE';
        return { resultType: 'CANCELLED', cancelled: true } as const;
      }),
    stop: async ({ requestNo, controlToken, liveRecordId }) =>
      this.once(requestNo, () => {
        // Looks among ended broadcasts as well, where `running` would throw. Stopping leaves the
        // hold ACTIVE, so another stop with the same token gets the same answer.
        const broadcast = this.all.find(({ id }) => id === liveRecordId);
        if (!broadcast || holdOf(broadcast, controlToken)?.status !== 'ACTIVE')
          throw new ApiException('no hold', '1019011001');
        broadcast.isOpen = false;
        return { summary, liveRecordId, endedReason: 'ANCHOR_STOPPED', endedAt: '2026-01-01T00:00:00Z' };
      }),
    // Checks no media; it answers with the current state.
    requestMediaCheck: ({ controlToken }) => this.api.getAnchorCurrent({ controlToken }),
    getAnchorCurrent: async ({ controlToken }) => {
      const held = this.open && holdOf(this.open, controlToken);
      // No open broadcast, an unknown token and a lost hold all come out as NONE, without a token
      // id.
      const status = held?.status ?? 'NONE';
      return {
        snapshot: this.open && snapshotOf(this.open),
        controlStatus: status,
        controlTokenId: status === 'NONE' ? null : (held?.id ?? null),
        sourceMode: null,
        publishStreamName: null,
      };
    },
    getRoomSnapshot: async () => this.open && snapshotOf(this.open),
  };

  /**
   * Makes a repeated command harmless: the same number gets the stored answer and `act` doesn't
   * run again. When `act` throws, nothing is stored, so a retry acts anew. Without a number each
   * call acts.
   */
  private once<T>(requestNo: string | undefined, act: () => T): T {
    if (!requestNo) return act();
    if (!this.done.has(requestNo)) this.done.set(requestNo, act());
    return this.done.get(requestNo) as T;
  }

  /**
   * Throws for an ended broadcast just as for one that never was.
   */
  private running(id: string): Broadcast {
    if (this.open?.id !== id) throw new ApiException('over', '1019002001');
    return this.open;
  }

  private hold({ holds }: Broadcast, status: Hold['status']): Hold {
    const hold = { id: `h${holds.length + 1}`, status };
    holds.push(hold);
    return hold;
  }

  /**
   * During a takeover of h1 by h2, the grant for h2 names h1 as the previous one; for the first
   * hold of a broadcast there is none.
   */
  private opened(resultType: string, broadcast: Broadcast, hold: Hold | null) {
    const grant: LiveControlGrantV2 | null = hold && {
      liveRecordId: broadcast.id,
      controlToken: `token of ${hold.id}`,
      controlTokenId: hold.id,
      previousControlTokenId:
        broadcast.holds.find((one) => one !== hold && one.status === 'ACTIVE')?.id ?? null,
      controlStatus: hold.status,
      sourceMode: 'MOBILE_SDK',
      mobilePublishCredential: { streamName: hold.id, pushUrl: 'rtmp://push' },
      obsPublishCredential: null,
    };
    return { resultType, activeRecord: snapshotOf(broadcast), controlGrant: grant };
  }
}

/**
 * Finds lost holds too, so callers look at the status as well; null for a missing or unknown
 * token.
 */
const holdOf = ({ holds }: Broadcast, token: string | null | undefined): Hold | null =>
  holds.find(({ id }) => `token of ${id}` === token) ?? null;
