/*
 * Offers the loading card as a layer over the pages, with order 10.
 */
import type { OverEveryPage } from '../scaffold/over-every-page';
import { GlobalLoadingOverlay } from './global-loading-overlay';

export const overEveryPage: OverEveryPage = { View: GlobalLoadingOverlay, order: 10 };
