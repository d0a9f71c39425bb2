/*
 * Checks how a visit ends or is renewed when the room turns its viewer away. Each test opens a
 * room, reads shutOutProvider so that it listens, then changes the room's info or record or posts
 * a moderation signal. The outcome shows in the current visit, the reported errors, a spy on the
 * entry or the room list's refresh state.
 */
import { expect, it, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { override } from '@/core/state/container';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { liveRepositoryProvider } from '../room/data/live-repository';
import { selfModerationSignal } from '../room/signals/self-moderation';
import { closedRoomNewsProvider } from '../room/state/closed-room-news';
import { liveRecord, openTestRooms } from '../room/state/open-test-room';
import { currentVisitProvider } from '../room/visit/current-visit';
import { viewerEntryProvider } from './entry/viewer-entry';
import { shutOutProvider } from './shut-out';

it.each(['kickedOut', 'black'])('whom the room turns out to want no more leaves it: %s', (word) => {
  const { container, inside } = openTestRooms();
  const room = inside();
  container.read(shutOutProvider);
  const info = (viewerAccess: object) => LiveRoomNewInfoVO.fromJson({ roomId: '7', viewerAccess });
  room.takeInfo(info({ [word]: false }));
  expect(container.read(currentVisitProvider)).not.toBeNull();
  // shutOutProvider acts on the step from wanted to unwanted, so the refusal is reported once.
  room.takeInfo(info({ [word]: true }));
  expect(container.read(currentVisitProvider)).toBeNull();
  expect(container.read(globalErrorProvider)).toHaveLength(1);
});

it('whose monthly pass has run out enters again, for free seconds or a ticket', async () => {
  const info = (viewerAccess: object) =>
    LiveRoomNewInfoVO.fromJson({ roomId: '7', ticketEnabled: 1, viewerAccess });
  const { container, inside } = openTestRooms([
    override(
      liveRepositoryProvider,
      () => ({ getRoomInfo: async () => info({ remainingPreviewSeconds: 60 }) }) as never,
    ),
  ]);
  const room = inside();
  container.read(shutOutProvider);
  const enterAgain = vi.spyOn(container.handle(viewerEntryProvider), 'enterAgain').mockResolvedValue();
  // `learnWhy` notes this pass before it reads the info again. The repository's answer has none
  // any more, and a pass that was there and is gone leads to `enterAgain`.
  room.takeInfo(info({ monthlyTicketUser: true }));
  room.takeRecord({ ...liveRecord, ticketEnabled: true, canWatch: false });
  await expect.poll(() => enterAgain).toHaveBeenCalled();
});

it('whoever is led away from a banned host finds the room in no list', () => {
  const { container, inside } = openTestRooms();
  inside();
  container.read(closedRoomNewsProvider);
  container.read(shutOutProvider);
  // This test puts up no page, so `showBan` ends the visit through `leaveRoom`. It marks the
  // broadcast as over before that, while the room still belongs to the visit.
  container.handle(selfModerationSignal).post({ type: 'anchorBanned', notice: null, reason: null });
  expect(container.read(currentVisitProvider)).toBeNull();
  expect(container.read(liveRoomCatalogRefreshProvider).closedRoomId).toBe('7');
});
