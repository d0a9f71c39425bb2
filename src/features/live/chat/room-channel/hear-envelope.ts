/**
 * What a message of the service changes in the visited room. Whatever an area to the right has to do about it is posted as a
 * signal.
 */
import type { Container } from '@/core/state/container';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImLiveRoomEnvelope } from '@/shared/im/live-room/im-live-room-envelope';
import {
  hasLevelUpgradeDisplayFields,
  type ImLiveRoomMemberEnterEnvelope,
} from '@/shared/im/live-room/im-live-room-message-envelope';
import { anchorPreemptedSignal } from '../../room/signals/anchor-preempted';
import { ownBroadcastNewsSignal } from '../../room/signals/own-broadcast-news';
import { ticketNewsSignal } from '../../room/signals/ticket-news';
import { ownStandingProvider } from '../../room/state/own-standing';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { roomProvider } from '../../room/state/room';
import { roomMetricsProvider } from '../../room/state/room-metrics';
import { isLiveTicketPreviewEndedNoticeText } from '../../tickets/domain/ticket-texts';
import { liveRoomMemberEnterProvider } from '../arrivals/live-room-member-enter-overlay';
import type { ChatMessage } from '../domain/chat-message';
import { hearModeration } from './hear-moderation';
import { hearNotice } from './hear-notice';

type Envelope = Exclude<ImLiveRoomEnvelope, { type: 'gift' }>;

/** `say` takes what becomes a line of the chat. */
export function hearEnvelope(
  container: Container,
  envelope: Envelope,
  say: (line: ChatMessage) => void,
): void {
  const isAnchor = container.read(roomProvider).visit?.role === 'anchor';
  const readAgain = () => void container.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty();
  switch (envelope.type) {
    case 'LIVE_RUNTIME_DIRTY':
      return isAnchor ? container.handle(ownBroadcastNewsSignal).post() : readAgain();
    case 'anchor_preempted':
      return isAnchor ? container.handle(anchorPreemptedSignal).post(envelope) : readAgain();
    case 'room_state_changed':
    case 'media_health_changed':
      // "Living" may be another device that goes on in this one's place.
      if (isAnchor && envelope.state.toLowerCase() === 'living')
        container.handle(ownBroadcastNewsSignal).post();
      return;
    case 'audience_state_changed':
    case 'playback_source_changed':
      // The service says besides that the broadcast is to be read again, and that reading is the truth.
      return;
    case 'metrics_updated': {
      const { onlineCount, peakOnlineCount, totalWatchCount: totalViews, displayHeat: heat } = envelope;
      const told = { onlineCount, peakOnlineCount, totalViews, heat, topUsers: envelope.topOnlineUsers };
      return container.handle(roomMetricsProvider).hear(told, envelope.eventVersion);
    }
    case 'ticket_activated':
    case 'ticket_charge_disabled':
    case 'monthly_ticket_changed':
    case 'preview_duration_changed':
    case 'ticket_free_grant_changed':
      return container.handle(ticketNewsSignal).post(envelope);
    case 'system_notice': {
      // The service's word on the broadcast says whether this viewer had a preview at all.
      if (isLiveTicketPreviewEndedNoticeText(envelope.text)) return readAgain();
      const line = hearNotice(container, envelope);
      return line ? say(line) : undefined;
    }
    case 'member_enter':
      container.handle(liveRoomMemberEnterProvider).greet(envelope);
      return riseWithArrival(container, envelope);
    default:
      hearModeration(container, envelope);
  }
}

/** The room is told of a new level as of an arrival. Of the user's own it may hear before their profile knows it. */
function riseWithArrival(container: Container, arrival: ImLiveRoomMemberEnterEnvelope): void {
  if (!arrival.userId || arrival.userId !== container.read(currentUserIdProvider)) return;
  const level = arrival.level ?? 0;
  const known = container.read(currentUserProfileProvider)?.level ?? 0;
  if (!hasLevelUpgradeDisplayFields(arrival) && level <= known) return;
  container.handle(ownStandingProvider).riseTo(level);
  void container.handle(currentUserActionsProvider).refreshUser({ force: true });
}
