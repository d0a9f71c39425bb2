/*
 * Declares the web view; its address is optional, so the page must cope without one.
 */
import { query } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';
import type { Passed } from './passed-records';

export const WebViewRoute = typedRoute(
  '/webview',
  { url: query('url') },
  { extra: beside<Passed<'NavigationPayload'>>() },
);
