/*
 * Fetches a few live rooms, products, dramas, posts and clubs together and offers them through one
 * async provider. The content's type is derived from what the loading function returns, so a field
 * added there reaches the provider's users without a second declaration.
 */
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { dramaApiProvider } from '@/core/network/api/drama/drama-api';
import { fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import { homeApiProvider } from '@/core/network/api/home/home-api';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import type { Container } from '@/core/state/container';
import { provideAsync } from '@/core/state/provider';

const MONTH = 3;

async function load(container: Container) {
  // The calls run side by side. Their results come in the order written here, which the names on
  // the left must follow, and a single failure rejects them all.
  const [rooms, products, dramas, posts, clubs] = await Promise.all([
    container.read(homeApiProvider).getHomeLiveRooms({ current: 1, size: 8 }),
    container.read(mallApiProvider).prods.getHotSalesPage({ current: 1, size: 6 }),
    container.read(dramaApiProvider).search({ size: 6 }),
    container.read(communityApiProvider).post.pagePublicPosts({ pageNo: 1 }),
    container.read(fanClubApiProvider).getPlatformClubRank({ periodType: MONTH }),
  ]);
  return { rooms: rooms.records, products: products.products, dramas: dramas.records, posts, clubs };
}

/** Some of everything that the service knows, to show views with. */
export type SeededContent = Awaited<ReturnType<typeof load>>;

export const seededContentProvider = provideAsync('seededContentProvider', (ref) => load(ref.container));
