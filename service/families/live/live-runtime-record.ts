/** What the record runtime says of a broadcast, in the words of the wire. */
import { clock } from '@/core/async/clock';
import type { LiveControlStatusV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import type { Call } from '../../endpoint';
import { pullAddress, pushAddress } from '../../media/stream-addresses';
import { follows } from '../../world/community/follows';
import { type Broadcast, endsAt } from '../../world/live/broadcasts';
import type { Control } from '../../world/live/controls';
import { diamondsOf, sentGifts } from '../../world/live/gifts';
import { tickets } from '../../world/live/tickets';
import { GUEST, watchRights } from '../../world/live/watch-rights';
import type { Person } from '../../world/people/people';
import type { World } from '../../world/world';

const isoTime = (at: number | null) => at && new Date(at).toISOString();
/**
 * Stops at zero once the moment has passed: with an end of 5000 it gives 2000 at 3000 and 0 at
 * 6000. A null end stays null.
 */
const left = (until: number | null) => until && Math.max(0, until - clock.now());

/** The broadcast as the caller finds it. Only who may watch it learns where the picture is. */
export function snapshotRecord({ world, user, addresses }: Call<Person | null>, broadcast: Broadcast) {
  const { id, room, state, source, streamId } = broadcast;
  const viewerId = user?.id ?? GUEST;
  const { isShutOut, knowsPassword, hasTicket, previewLeft, mayWatch } = watchRights(
    world,
    broadcast,
    viewerId,
  );
  // Apart from ENDED the state doesn't count here, so an INTERRUPTED broadcast that had its first
  // picture is still shown.
  const isShown = broadcast.publishedAt !== null && state !== 'ENDED';
  const canWatch = isShown && mayWatch;
  // Taking a snapshot also changes the broadcast: whoever may watch is noted in it, guests under
  // the one GUEST id.
  if (canWatch) broadcast.watchers.add(viewerId);
  const isPaid = world.get(tickets).settingOf(room).single !== null;
  // Both countdowns come from endsAt, and isShown picks which one is filled; the other is null.
  // Chatting asks for less than gifts do: a viewer whose preview has run out may still chat.
  return {
    roomId: room.id,
    liveRecordId: id,
    liveState: state,
    sourceMode: source,
    title: room.title,
    coverUrl: room.cover,
    category: room.category,
    channelId: room.channelId,
    playbackStreamName: isShown ? streamId : null,
    playbackUrl: canWatch ? pullAddress(addresses, streamId, viewerId) : null,
    recoveryRemainingMillis: isShown ? left(endsAt(broadcast)) : null,
    prepareRemainingMillis: isShown ? null : left(endsAt(broadcast)),
    canWatch,
    canChat: isShown && !isShutOut && knowsPassword,
    canGift: canWatch && viewerId !== room.anchorId && viewerId !== GUEST,
    ticketEnabled: isPaid,
    ticketEntitled: isPaid && hasTicket,
    ticketWhitelisted: isPaid && world.get(tickets).isFree(broadcast, viewerId),
    previewRemainingSeconds: previewLeft,
    canPurchaseTicket: isPaid && !hasTicket && !isShutOut,
    serverTime: isoTime(clock.now()),
  };
}

/**
 * REVOKED, WITHDRAWN and no control at all become NONE. The start and continue commands also use
 * this to decide whether a remembered answer still stands, so a change here reaches repeated
 * requests too.
 */
export function wireStatus(control: Control | null): LiveControlStatusV2 {
  return control?.status === 'ACTIVE' || control?.status === 'PENDING' ? control.status : 'NONE';
}

/** What lets a device send the picture. Nobody else ever gets to see it. */
export function grantRecord({ addresses }: Call<Person>, { id, source }: Broadcast, control: Control) {
  // Taken from the control, not the broadcast: during a takeover the new phone sends a stream of
  // its own beside the one viewers still watch.
  const { streamId } = control;
  const address = new URL(pushAddress(addresses, streamId, control.id));
  // txTime is read as hexadecimal seconds, so 3e8 is 1000 seconds or 1,000,000 ms. Reading it back
  // from the address keeps the remaining time in step with what was signed into it.
  const until = Number.parseInt(address.searchParams.get('txTime') ?? '', 16) * 1000;
  const isPhone = source === 'MOBILE_SDK';
  // The source fills one of the two credentials and leaves the other null.
  return {
    liveRecordId: id,
    controlToken: control.token,
    controlTokenId: control.id,
    previousControlTokenId: control.previousId,
    controlStatus: wireStatus(control),
    sourceMode: source,
    mobilePublishCredential: isPhone
      ? { streamName: streamId, pushUrl: address.href, promotionPending: control.status === 'PENDING' }
      : null,
    obsPublishCredential: isPhone
      ? null
      : {
          streamName: streamId,
          serverUrl: address.origin + address.pathname,
          streamKey: address.search.slice(1),
        },
    credentialRemainingMillis: left(until),
  };
}

/** What came of a broadcast that is over. */
export function stopRecord(world: World, broadcast: Broadcast) {
  // The start of the present state is the end of the broadcast only once it is ENDED, so
  // endBroadcast has to come first.
  const { id, room, state, since: endedAt, startedAt, publishedAt, breaks } = broadcast;
  const gifts = world.get(sentGifts).filter(({ recordId }) => recordId === id);
  const sold = world.get(tickets).orders.filter(({ recordId }) => recordId === id);
  const newFollowers = world
    .get(follows)
    .followersOf(room.anchorId)
    .filter(([, since]) => since >= startedAt);
  // Drops the broken second: 1999 ms count as 1.
  const seconds = (ms: number) => Math.floor(ms / 1000);
  // The live duration runs from first picture to end with breaks included. Three gifts from one
  // sender add up in the income but make one gifter, and tickets are counted likewise.
  return {
    liveRecordId: id,
    liveState: state,
    endedReason: broadcast.endedReason,
    endedAt: isoTime(endedAt),
    summary: {
      publishedAt: isoTime(publishedAt),
      liveDurationSeconds: publishedAt === null ? 0 : seconds(endedAt - publishedAt),
      pausedDurationSeconds: seconds(breaks.PAUSED.ms),
      interruptedDurationSeconds: seconds(breaks.INTERRUPTED.ms),
      pausedCount: breaks.PAUSED.count,
      interruptedCount: breaks.INTERRUPTED.count,
      viewerCount: broadcast.viewers.size,
      peakOnlineCount: broadcast.peakOnline,
      totalViews: broadcast.totalViews,
      newFollowers: newFollowers.length,
      gifterCount: new Set(gifts.map(({ senderId }) => senderId)).size,
      giftIncome: gifts.reduce((sum, sent) => sum + diamondsOf(sent), 0),
      ticketRevenue: sold.reduce((sum, { ticket }) => sum + ticket.price, 0),
      ticketBuyerCount: new Set(sold.map(({ buyerId }) => buyerId)).size,
    },
  };
}
