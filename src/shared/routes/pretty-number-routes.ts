/*
 * Declares the fixed location of the pretty number store.
 */
import { typedRoute } from '@/router/typed-route';

export const MinePrettyNumberStoreRoute = typedRoute('/mine/pretty-number-store');
