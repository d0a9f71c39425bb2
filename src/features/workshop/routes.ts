/*
 * Declares the addresses of the workshop's pages and ties each to a component that is loaded on
 * demand. Pages use the typed routes to build addresses, as the rows page does for its next depth,
 * while the exported list is made of page routes with a redirect added. Since page modules import
 * their routes from here, they are themselves imported only inside functions, so the two sides
 * don't need each other while loading.
 */
import { Env } from '@/core/config/env';
import { type PageRoute, pageRoute } from '@/router/page-route';
import { query, segment, segmentInteger, segmentOneOf } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

/** Pages for those who build the app; other environments know nothing of them. */
const redirect = () => (Env.instance.environment === 'dev' ? null : '/');

export const AccountRoute = typedRoute('/workshop/account');
export const AgreementsRoute = typedRoute('/workshop/agreements');
/**
 * The catalogue page takes control as optional, so the address also works without it.
 */
export const CatalogueRoute = typedRoute('/workshop/catalogue', { control: query('control') });
export const DeviceRoute = typedRoute('/workshop/device');
export const DomainViewsRoute = typedRoute('/workshop/domain-views', { show: query('show') });
export const FilesRoute = typedRoute('/workshop/files');
export const FilmsRoute = typedRoute('/workshop/films');
export const GalleryRoute = typedRoute('/workshop/gallery');
export const LinksRoute = typedRoute('/workshop/links');
/**
 * The name after the colon is also the key of the field beside it, here and in the other routes
 * with a segment.
 */
export const LiveMediaRoute = typedRoute('/workshop/live-media/:stream', { stream: segment() });
export const MoneyRoute = typedRoute('/workshop/money');
export const MovementRoute = typedRoute('/workshop/movement/:scene', { scene: segment() });
export const NoticesRoute = typedRoute('/workshop/notices');
export const PicturesRoute = typedRoute('/workshop/pictures');
/**
 * An integer, because the page adds 1 to it: as text, '1' would become '11'.
 */
export const RowsRoute = typedRoute('/workshop/rows/:depth', { depth: segmentInteger() });
/**
 * The same two words are the page's size type and the names it looks up in its styles, so a third
 * would have to be added there too.
 */
export const SurfacesRoute = typedRoute('/workshop/surfaces/:size', { size: segmentOneOf('part', 'full') });

/**
 * A route declared above gets into the exported list only through an entry here. Each import picks
 * the component from its module by name, so renaming a component means changing its entry.
 */
const pages: readonly PageRoute[] = [
  pageRoute(AccountRoute, () => import('./presentation/account-page').then((m) => m.AccountPage)),
  pageRoute(AgreementsRoute, () => import('./presentation/agreements-page').then((m) => m.AgreementsPage)),
  pageRoute(CatalogueRoute, () =>
    import('./presentation/whole-catalogue-page').then((m) => m.WholeCataloguePage),
  ),
  pageRoute(DeviceRoute, () => import('./presentation/device-page').then((m) => m.DevicePage)),
  pageRoute(DomainViewsRoute, () =>
    import('./presentation/domain-views-page').then((m) => m.DomainViewsPage),
  ),
  pageRoute(FilesRoute, () => import('./presentation/files-page').then((m) => m.FilesPage)),
  pageRoute(FilmsRoute, () => import('./presentation/films-page').then((m) => m.FilmsPage)),
  pageRoute(GalleryRoute, () => import('./presentation/gallery-page').then((m) => m.GalleryPage)),
  pageRoute(LinksRoute, () => import('./presentation/links-page').then((m) => m.LinksPage)),
  pageRoute(LiveMediaRoute, () => import('./presentation/live-media-page').then((m) => m.LiveMediaPage)),
  pageRoute(MoneyRoute, () => import('./presentation/money-page').then((m) => m.MoneyPage)),
  pageRoute(MovementRoute, () => import('./presentation/movement-page').then((m) => m.MovementPage)),
  pageRoute(NoticesRoute, () => import('./presentation/notices-page').then((m) => m.NoticesPage)),
  pageRoute(PicturesRoute, () => import('./presentation/pictures-page').then((m) => m.PicturesPage)),
  pageRoute(RowsRoute, () => import('./presentation/rows-page').then((m) => m.RowsPage)),
  pageRoute(SurfacesRoute, () => import('./presentation/surfaces-page').then((m) => m.SurfacesPage), {
    ground: 'clear',
  }),
];

/**
 * Added to all pages at once, so a new entry can't miss it; standing after the spread, it also
 * wins over a redirect of the page's own. It is handed on as a function, so the environment is
 * read when that is called and not when this module loads.
 */
export const routes = pages.map((page) => ({ ...page, redirect }));
