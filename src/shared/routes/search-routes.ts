/*
 * Declares the two search pages, both without fields.
 */
import { typedRoute } from '@/router/typed-route';

export const SearchRoute = typedRoute('/search');
export const HomeMallSearchRoute = typedRoute('/home-mall-search');
