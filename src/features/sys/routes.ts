/*
 * Ties the rich text route to its page, whose code is imported on demand.
 */
import { type PageRoute, pageRoute } from '@/router/page-route';
import { SysRichTextRoute } from '@/shared/routes/sys-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SysRichTextRoute, () =>
    import('./presentation/sys-rich-text-page').then((file) => file.SysRichTextPage),
  ),
];
