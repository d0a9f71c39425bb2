import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '@/shared/placeholder/placeholder';
import { SysRichTextRoute } from '@/shared/routes/sys-routes';

export const routes: readonly PageRoute[] = [
  pageRoute(SysRichTextRoute, placeholder('协议与说明', 'Agreements and notes')),
];
