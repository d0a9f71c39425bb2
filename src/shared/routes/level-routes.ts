/*
 * Declares the level pages: the tab is an optional query, the kind a part of the path.
 */
import { query, segment } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

export const MineLevelCenterRoute = typedRoute('/mine/level-center', { tab: query('tab') });
export const MineLevelRulesRoute = typedRoute('/mine/level-rules/:kind', { kind: segment() });
