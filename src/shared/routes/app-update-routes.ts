/*
 * Declares where the app update page is found; it takes no fields.
 */
import { typedRoute } from '@/router/typed-route';

export const AppUpdateRoute = typedRoute('/app/update');
