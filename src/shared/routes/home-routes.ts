/*
 * Declares two fixed locations, neither of which carries a field.
 */
import { typedRoute } from '@/router/typed-route';

export const SplashRoute = typedRoute('/splash');
export const HomeRoute = typedRoute('/');
