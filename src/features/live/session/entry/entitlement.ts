import type { Container } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { RoomState } from '../../room/domain/room-state';
import { type LiveEntitlement, LiveEntitlementRegion } from '../../tickets/domain/live-entitlement-region';

/** Whether the viewer may come in without buying anything. Free seconds are for those who have an account. */
export const entitlementOf = (container: Container, { access }: RoomState): LiveEntitlement =>
  LiveEntitlementRegion.reduce({
    needsTicket: access.ticketed,
    isSignedIn: container.read(currentUserIdProvider) !== null,
    isEntitled: access.entitled,
    hasPreview: access.previewSeconds > 0,
  });
