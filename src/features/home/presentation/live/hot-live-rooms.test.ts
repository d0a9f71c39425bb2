/*
 * Runs the real feed of rooms in a container whose repository is a stub, to see that overlapping
 * pages give no room twice.
 */
import { expect, it } from 'vitest';
import { HomeLiveRoomDto } from '@/core/network/api/home/home-api';
import { Page } from '@/core/network/page';
import { Container, override } from '@/core/state/container';
import { homeRepositoryProvider } from '../../data/home-repository';
import { hotLiveRoomsProvider } from './hot-live-rooms';

/** Two rooms a page, of which there are two. */
const pageOf = (current: number, ...rooms: string[]) =>
  Page.of(
    rooms.map((roomId) => HomeLiveRoomDto.fromJson({ roomId })),
    { current, size: 2, total: 4 },
  );

// The cook is on both pages. `load` asks for the second page by itself, so no scrolling is needed,
// and only the hiker is appended.
it('shows a room once that has cooled down and comes again with the next page', async () => {
  const home = {
    async *watchHomeLiveRooms() {
      yield pageOf(1, 'singer', 'cook');
    },
    getHomeLiveRooms: async () => pageOf(2, 'cook', 'hiker'),
  };
  const container = new Container({ overrides: [override(homeRepositoryProvider, () => home as never)] });
  const rooms = container.handle(hotLiveRoomsProvider(null));
  // Nothing here awaits the loading, hence the polling.
  await expect.poll(() => rooms.state.page).toBe(2);
  expect(rooms.state.items.map(({ roomId }) => roomId)).toEqual(['singer', 'cook', 'hiker']);
});
