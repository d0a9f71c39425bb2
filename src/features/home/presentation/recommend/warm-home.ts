/**
 * Reads what the home page shows first while the splash is still there, and fetches its pictures, so that the page is
 * complete in its first frame.
 */
import type { Container } from '@/core/state/container';
import type { PagedListState } from '@/core/state/paged-list';
import { type Provider, provide } from '@/core/state/provider';
import { appDatabaseProvider } from '@/core/storage/app-database';
import { goRouterProvider } from '@/router/go-router-provider';
import { measurePicture } from '@/shared/pictures/adaptive-network-image-aspect-ratio';
import { cardCover } from '@/shared/pictures/card-cover';
import { HomeRoute } from '@/shared/routes/home-routes';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { homeLiveTabControllerProvider } from '../live/home-live-tab-controller';
import { homeBannersProvider, homeHotLivePreviewProvider, homeMallPreviewProvider } from './home-previews';

/** `isUserKnown`: products are read for somebody, so they wait for it. */
export async function warmHome(container: Container, isUserKnown: Promise<unknown>): Promise<void> {
  container.handle(goRouterProvider).prepare(HomeRoute.at());
  // The first reading starts the database. That may take longer than a list would wait for it.
  const database = container.handle(appDatabaseProvider);
  await database.getCache('').catch(() => null);
  container.read(bannerPicturesProvider);
  container.read(livePicturesProvider);
  container.read(homeLiveTabControllerProvider);
  await isUserKnown;
  container.read(productPicturesProvider);
}

/** The browser lets go of a picture that nobody holds. */
function picturesOf<T>(
  name: string,
  section: Provider<PagedListState<T>, unknown>,
  addresses: (item: T) => readonly string[],
) {
  return provide<readonly HTMLImageElement[]>(
    name,
    (ref) => {
      ref.listen(section, ({ items }) => ref.set(items.flatMap(addresses).flatMap(hold)));
      return [];
    },
    { keep: 'app' },
  );
}

function hold(address: string): readonly HTMLImageElement[] {
  const url = resolveImageUrl(address);
  if (!url) return [];
  const picture = new Image();
  picture.src = url;
  void measurePicture(url);
  return [picture];
}

const bannerPicturesProvider = picturesOf('homeBannerPictures', homeBannersProvider, ({ imgUrl }) => [
  imgUrl,
]);
const livePicturesProvider = picturesOf(
  'homeLivePictures',
  homeHotLivePreviewProvider,
  ({ coverImg, anchorAvatar }) => [coverImg, anchorAvatar],
);
const productPicturesProvider = picturesOf('homeProductPictures', homeMallPreviewProvider, ({ pic }) => [
  cardCover(pic),
]);
