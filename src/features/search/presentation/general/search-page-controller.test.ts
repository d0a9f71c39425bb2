/*
 * Checks that the hot live rooms are read again once a room is reported closed, with a made-up
 * source of rooms.
 */
import { expect, it, vi } from 'vitest';
import { Page } from '@/core/network/page';
import { Container, override } from '@/core/state/container';
import { type HotLiveRoom, homeLiveRoomsProvider } from '@/shared/ports/home';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { hotLivesProvider } from './search-page-controller';

it('whoever comes back from a room that has closed isn’t led there again', async () => {
  // The source reads this set on each call, so what is taken out shows only after another read.
  const live = new Set(['7', '8']);
  const rooms = () => [...live].map((roomId) => ({ roomId }) as HotLiveRoom);
  const container = new Container({
    overrides: [
      override(homeLiveRoomsProvider, () => async (page) => Page.of(rooms(), { ...page, total: live.size })),
    ],
  });
  const shown = () => container.read(hotLivesProvider).items.map(({ roomId }) => roomId);
  container.listen(hotLivesProvider, () => {});
  await vi.waitFor(() => expect(shown()).toEqual(['7', '8']));
  // Taken out before the notice, so that the read it sets off can't find room 7 again.
  live.delete('7');
  container.handle(liveRoomCatalogRefreshProvider).notifyRoomClosed('7');
  await vi.waitFor(() => expect(shown()).toEqual(['8']));
});
