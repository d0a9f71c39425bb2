/**
 * What a message of the service changes in the visited room. Whatever an area to the right has to do about it is posted as a
 * signal.
 */
import type { Container } from '@/core/state/container';
import type { ImLiveRoomEnvelope } from '@/shared/im/live-room/im-live-room-envelope';
import { liveRoomRuntimeStreamHostProvider } from '../../room/data/live-room-runtime-stream-host';
import { ticketNewsSignal } from '../../room/signals/ticket-news';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { isLiveTicketPreviewEndedNoticeText } from '../../tickets/domain/ticket-texts';

export function hearEnvelope(container: Container, envelope: ImLiveRoomEnvelope): void {
  const readAgain = () => void container.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty();
  switch (envelope.type) {
    case 'LIVE_RUNTIME_DIRTY':
      return readAgain();
    case 'metrics_updated':
    case 'room_state_changed':
    case 'media_health_changed':
    case 'audience_state_changed':
    case 'playback_source_changed':
      container.handle(liveRoomRuntimeStreamHostProvider).ingest(envelope);
      return;
    case 'ticket_activated':
    case 'ticket_charge_disabled':
    case 'monthly_ticket_changed':
    case 'preview_duration_changed':
    case 'ticket_free_grant_changed':
      return container.handle(ticketNewsSignal).post(envelope);
    case 'system_notice':
      // The service's word on the broadcast says whether this viewer had a preview at all.
      if (isLiveTicketPreviewEndedNoticeText(envelope.text)) readAgain();
  }
}
