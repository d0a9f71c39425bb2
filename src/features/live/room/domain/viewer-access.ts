/** What speaks for and against this viewer, from whichever source said it last. */
import type { LiveRuntimeSnapshotV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';

export interface ViewerAccess {
  readonly ticketed: boolean;
  /** Bought, a monthly pass, or let in for nothing. */
  readonly entitled: boolean;
  readonly monthly: boolean;
  readonly previewSeconds: number;
  /** Kicked out, or on the anchor's blacklist. */
  readonly shutOut: boolean;
}

export const openAccess: ViewerAccess = {
  ticketed: false,
  entitled: false,
  monthly: false,
  previewSeconds: 0,
  shutOut: false,
};

export function accessOfInfo({ ticketEnabled, viewerAccess: access }: LiveRoomNewInfoVO): ViewerAccess {
  if (!access) return { ...openAccess, ticketed: ticketEnabled === 1 };
  return {
    ticketed: ticketEnabled === 1 || access.ticketEnabled,
    entitled: access.hasTicketPermission || access.white || access.monthlyTicketUser,
    monthly: access.monthlyTicketUser,
    previewSeconds: access.remainingPreviewSeconds,
    shutOut: access.kickedOut || access.black,
  };
}

/**
 * The broadcast's reading knows nothing of monthly passes and bans. So it may grant, but takes a ticket only from whom it no
 * longer lets in.
 */
export function accessWithRecord(now: ViewerAccess, record: LiveRuntimeSnapshotV2): ViewerAccess {
  const ticketed = record.ticketEnabled || now.ticketed;
  const isRefused = record.liveState === 'LIVE' && !record.canWatch;
  // Into a room that was free everybody was let; of that only a monthly pass is worth anything when it costs something.
  const hasBefore = record.ticketEnabled && (!now.ticketed || isRefused) ? now.monthly : now.entitled;
  return {
    ...now,
    ticketed,
    entitled: hasBefore || record.ticketEntitled || record.ticketWhitelisted,
    previewSeconds: !ticketed
      ? 0
      : record.ticketEnabled
        ? record.previewRemainingSeconds
        : now.previewSeconds,
  };
}

export type Admission = 'free' | 'preview' | 'ticket';

export function admissionOf({ ticketed, entitled, previewSeconds }: ViewerAccess): Admission {
  if (!ticketed || entitled) return 'free';
  return previewSeconds > 0 ? 'preview' : 'ticket';
}
