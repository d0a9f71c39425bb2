/*
 * Declares the rich text page, which needs a title and a configuration key and shares its record
 * type with the web view.
 */
import { needed } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';
import type { Passed } from './passed-records';

export const SysRichTextRoute = typedRoute(
  '/sys/rich-text',
  { title: needed('title'), configKey: needed('config-key') },
  { extra: beside<Passed<'NavigationPayload'>>() },
);
