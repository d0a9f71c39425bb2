import { type PageRoute, pageRoute } from '@/router/page-route';
import { placeholder } from '../placeholder/placeholder';
import { WebViewRoute } from '../routes/web-view-routes';

export const routes: readonly PageRoute[] = [pageRoute(WebViewRoute, placeholder('网页', 'Web page'))];
