/**
 * The bubbles that say who gives what: two at a time, each on its own track, and up to 20 gifts that wait for a free one.
 * A gift that is given again counts on in its bubble, also while that is on its way out.
 *
 * Nothing here knows a timer. `pass` says what time alone has changed, and `nextChangeOf` when to ask again.
 */
import { type Curve, cubicBezier } from '@/core/motion/cubic-bezier';
import type { Gift } from './gift';
import { isRemoteGiftIconUrl, preferRemote } from './gift-icon-url';
import { comboKey, type GiftSenderInfo } from './gift-sender-info';

export const ENTER_MS = 350;
export const EXIT_MS = 300;
const STAY_MS = 5000;
const TRACKS = [0, 1] as const;
const MOST_WAITING = 20;

export const exitCurve: Curve = cubicBezier(0.42, 0, 0.58, 1);

export type GiftBubblePhase = 'entering' | 'visible' | 'exiting';

/** One bubble. All its motion follows from its times, so that it can be drawn anew at any moment. */
export interface GiftPlaySlot {
  readonly slotId: string;
  readonly comboKey: string;
  readonly gift: Gift;
  readonly sender: GiftSenderInfo;
  readonly isOwnGift: boolean;
  readonly count: number;
  /** Null until it has counted on for the first time. */
  readonly lastPulseAt: number | null;
  readonly lastHitAt: number;
  readonly giftIconUrl: string | null;
  /** 0 is the lower one. */
  readonly trackIndex: number;
  readonly createdAt: number;
  readonly phase: GiftBubblePhase;
  readonly phaseStartedAt: number;
  readonly phaseEndsAt: number;
  /** How far it had gone when a gift called it back; 0 otherwise. */
  readonly reviveExitProgress: number;
}

/** What somebody has given, as it comes to the tracks. */
export interface GiftPlayEnqueueRequest {
  readonly gift: Gift;
  readonly sender: GiftSenderInfo;
  readonly count: number;
  readonly isOwnGift: boolean;
  readonly giftIconUrl: string | null;
}

export interface GiftTracks {
  readonly slots: readonly GiftPlaySlot[];
  /** The front comes first. */
  readonly pendingGifts: readonly GiftPlayEnqueueRequest[];
}

export const emptyTracks: GiftTracks = { slots: [], pendingGifts: [] };

const keyOf = ({ sender, gift }: GiftPlayEnqueueRequest) => comboKey(sender.id, gift.id);

/** One or more of a gift: counted on, shown, or kept waiting. */
export function give(tracks: GiftTracks, given: GiftPlayEnqueueRequest, now: number): GiftTracks {
  const key = keyOf(given);
  const { slots, pendingGifts } = tracks;
  if (slots.some((slot) => slot.comboKey === key)) {
    const counted = slots.map((slot) => (slot.comboKey === key ? countOn(slot, given, now) : slot));
    return { slots: counted, pendingGifts };
  }
  const free = given.isOwnGift ? withRoom(slots) : slots;
  return fillTracks({ slots: free, pendingGifts: wait(pendingGifts, given) }, now);
}

/** Nobody waits to see their own gift: the bubble of somebody else that has stood still for longest makes room. */
function withRoom(slots: readonly GiftPlaySlot[]): readonly GiftPlaySlot[] {
  if (slots.length < TRACKS.length) return slots;
  const [stillest] = slots.filter(({ isOwnGift }) => !isOwnGift).sort((a, b) => a.lastHitAt - b.lastHitAt);
  return slots.filter((slot) => slot !== stillest);
}

/** What has changed by `now` without anybody's doing. */
export function pass(tracks: GiftTracks, now: number): GiftTracks {
  if (!tracks.slots.some(({ phaseEndsAt }) => phaseEndsAt <= now)) return tracks;
  const slots = tracks.slots.flatMap((slot) => {
    if (slot.phaseEndsAt > now) return slot;
    if (slot.phase === 'exiting') return [];
    const [phase, ms] =
      slot.phase === 'entering' ? (['visible', STAY_MS] as const) : (['exiting', EXIT_MS] as const);
    return { ...slot, phase, phaseStartedAt: now, phaseEndsAt: now + ms, reviveExitProgress: 0 };
  });
  return fillTracks({ ...tracks, slots }, now);
}

export const nextChangeOf = ({ slots }: GiftTracks): number | null =>
  slots.length > 0 ? Math.min(...slots.map(({ phaseEndsAt }) => phaseEndsAt)) : null;

/** For gifts that were shown and then not booked. */
export function takeBack(tracks: GiftTracks, key: string, quantity: number, now: number): GiftTracks {
  const { slots, pendingGifts } = tracks;
  if (slots.some((slot) => slot.comboKey === key)) {
    const left = slots.flatMap((slot) => {
      if (slot.comboKey !== key) return slot;
      return slot.count > quantity ? { ...slot, count: slot.count - quantity } : [];
    });
    return fillTracks({ slots: left, pendingGifts }, now);
  }
  const left = pendingGifts.flatMap((one) => {
    if (keyOf(one) !== key) return one;
    return one.count > quantity ? { ...one, count: one.count - quantity } : [];
  });
  return { slots, pendingGifts: left };
}

/** A bubble is looked up by its gift; one that has no picture yet takes what its sender gave just now. */
const JUST_NOW_MS = 15_000;

/** The bubble that this picture belongs to with it; null while there is none. */
export function withIcon(
  tracks: GiftTracks,
  {
    url,
    giftIds,
    senderId,
  }: { readonly url: string; readonly giftIds: readonly string[]; readonly senderId: string },
  now: number,
): GiftTracks | null {
  const own = tracks.slots.filter(({ sender }) => sender.id === senderId);
  const found =
    own.findLast(({ gift }) => giftIds.includes(gift.id)) ??
    own.findLast(
      ({ giftIconUrl, lastHitAt }) => !isRemoteGiftIconUrl(giftIconUrl) && now - lastHitAt <= JUST_NOW_MS,
    );
  if (!found) return null;
  if (found.giftIconUrl === url) return tracks;
  return {
    ...tracks,
    slots: tracks.slots.map((slot) => (slot === found ? { ...slot, giftIconUrl: url } : slot)),
  };
}

function countOn(
  slot: GiftPlaySlot,
  { count, giftIconUrl }: GiftPlayEnqueueRequest,
  now: number,
): GiftPlaySlot {
  const counted = {
    ...slot,
    count: slot.count + count,
    giftIconUrl: preferRemote(slot.giftIconUrl, giftIconUrl),
    lastHitAt: now,
    lastPulseAt: now,
  };
  if (slot.phase === 'entering') return counted;
  const staying = { ...counted, phase: 'visible', phaseEndsAt: now + STAY_MS } as const;
  if (slot.phase === 'visible') return staying;
  const gone = Math.min(1, (now - slot.phaseStartedAt) / EXIT_MS);
  return { ...staying, phaseStartedAt: now, reviveExitProgress: exitCurve(gone) };
}

function newSlot(taken: readonly GiftPlaySlot[], given: GiftPlayEnqueueRequest, now: number): GiftPlaySlot {
  const { gift, sender, isOwnGift, count, giftIconUrl } = given;
  const key = keyOf(given);
  return {
    slotId: `${key} ${now}`,
    comboKey: key,
    gift,
    sender,
    isOwnGift,
    count,
    lastPulseAt: null,
    lastHitAt: now,
    giftIconUrl,
    trackIndex: TRACKS.find((track) => !taken.some(({ trackIndex }) => trackIndex === track)) ?? 0,
    createdAt: now,
    phase: 'entering',
    phaseStartedAt: now,
    phaseEndsAt: now + ENTER_MS,
    reviveExitProgress: 0,
  };
}

function fillTracks({ slots, pendingGifts }: GiftTracks, now: number): GiftTracks {
  const shown = [...slots];
  const waiting = [...pendingGifts];
  while (shown.length < TRACKS.length) {
    const next = waiting.shift();
    if (!next) break;
    shown.push(newSlot(shown, next, now));
  }
  return { slots: shown, pendingGifts: waiting };
}

/** One's own gifts go first, and are the last to be dropped. */
function wait(
  waiting: readonly GiftPlayEnqueueRequest[],
  given: GiftPlayEnqueueRequest,
): readonly GiftPlayEnqueueRequest[] {
  const key = keyOf(given);
  if (waiting.some((one) => keyOf(one) === key)) {
    return waiting.map((one) =>
      keyOf(one) === key
        ? {
            ...one,
            count: one.count + given.count,
            giftIconUrl: preferRemote(one.giftIconUrl, given.giftIconUrl),
          }
        : one,
    );
  }
  const all = given.isOwnGift ? [given, ...waiting] : [...waiting, given];
  if (all.length <= MOST_WAITING) return all;
  return all.toSpliced(
    Math.max(
      0,
      all.findLastIndex(({ isOwnGift }) => !isOwnGift),
    ),
    1,
  );
}
