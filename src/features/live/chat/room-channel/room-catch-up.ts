/*
 * Fills the gaps that the room's channel leaves, for as long as a visit lasts. Three things lead
 * to a new reading: a private notice that a ticket preview has ended, a viewer's channel being
 * bound, and a line that is back after a break. A viewer's reading refreshes the live record,
 * while a host's posts a signal instead. Metrics events bring the counts directly, except for one
 * that tells of a preempted host session, which leads to a reading too. The provider's own value
 * is null: it works by its listeners alone.
 */
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ImChannelType } from '@/shared/im/im-channel-type';
import { imServiceProvider } from '@/shared/im/im-service';
import { isAnchorSessionPreempted } from '@/shared/im/live-room/im-live-room-metrics-event';
import { ImLiveRoomMetricsSync } from '@/shared/im/live-room/im-live-room-metrics-sync';
import { ownBroadcastNewsSignal } from '../../room/signals/own-broadcast-news';
import { ownMuteProvider } from '../../room/state/own-mute';
import { ownStandingProvider } from '../../room/state/own-standing';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { roomProvider } from '../../room/state/room';
import { roomKeepersProvider } from '../../room/state/room-keepers';
import { roomMetricsProvider } from '../../room/state/room-metrics';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { isLiveTicketPreviewEndedNoticeText } from '../../tickets/domain/ticket-texts';

/**
 * The listener is added and removed under this one key, so both calls must use the same.
 */
const PREVIEW_LISTENER = 'live_ticket_preview_ended';

/**
 * What a room's channel doesn't bring: what is told to the user alone, and all that was missed before the channel was joined or
 * while the line was down. What was missed is read.
 */
export const roomCatchUpProvider = provide(
  'roomCatchUp',
  (ref) => {
    const visit = ref.container.read(currentVisitProvider);
    // Without a visit there is no room to follow, and nothing is listened to.
    if (!visit) return null;
    const counts = ref.handle(roomMetricsProvider);
    const record = ref.handle(recordRefreshProvider);
    const news = ref.handle(ownBroadcastNewsSignal);
    const readAgain = () =>
      visit.role === 'anchor' ? news.post() : void record.refreshLiveRuntimeV2FromDirty();
    const mute = ref.handle(ownMuteProvider);
    const standing = ref.handle(ownStandingProvider);
    const keepers = ref.handle(roomKeepersProvider);
    /** Somebody may have been muted, made a moderator or dismissed. */
    const readOrder = async () => {
      // Only a viewer's mute is read. It isn't waited for, so a slow answer doesn't hold up the
      // moderators.
      if (visit.role === 'audience') void mute.readAgain();
      // The user's standing changes only after a reading that reports success. Otherwise it stays
      // as it was, and a failed one dismisses nobody.
      if (await keepers.readAgain())
        standing.keepOrder(keepers.has(ref.container.read(currentUserIdProvider)));
    };
    const im = ref.handle(imServiceProvider);
    im.addMessageListener(PREVIEW_LISTENER, ({ isFromService, channelType, payload }) => {
      // The same words in a group, or from anyone but the service, are ignored.
      const isPrivate = isFromService && channelType !== ImChannelType.group;
      if (isPrivate && isLiveTicketPreviewEndedNoticeText(payload)) readAgain();
    });
    ref.onDispose(() => im.removeMessageListener(PREVIEW_LISTENER));
    // The room was read before: what it was told between that and the join, nobody tells again.
    if (visit.role === 'audience')
      ref.listen(roomProvider, ({ boundChannelId }, before) => {
        // From null to g7 leads to a reading; a change of the room that leaves g7 in place
        // doesn't, nor does the id going back to null. A later join of g7 after null reads again.
        if (boundChannelId && boundChannelId !== before?.boundChannelId) readAgain();
      });
    const sync = new ImLiveRoomMetricsSync(im);
    sync.bind({
      roomId: visit.roomId,
      onEvent: (event) => {
        const { onlineCount, peakOnlineCount, totalViews, displayHeat: heat, eventVersion } = event;
        // `topUsers` is null because these events don't bring it, so the four counts alone decide
        // below whether anything was told. A count of 0 is news like any other; four nulls are
        // not.
        const told = { onlineCount, peakOnlineCount, totalViews, heat, topUsers: null };
        // The counts of such an event are not taken over.
        if (isAnchorSessionPreempted(event)) readAgain();
        else if (Object.values(told).some((count) => count !== null)) counts.hear(told, eventVersion ?? 0);
      },
      // Events of the time without a line are lost, so the record, the moderators and the counts
      // are each read anew, none waiting for another.
      onReconnect: () => {
        readAgain();
        void readOrder();
        void counts.readAgain();
      },
    });
    // Ends the binding together with the visit, or events of this room would still reach the state
    // after it.
    ref.onDispose(() => sync.unbind());
    return null;
  },
  { keep: 'visit' },
);
