import type { Container } from '@/core/state/container';
import type { ParsedLocation } from '@/router/location';
import { signInStateProvider } from '../account/sign-in-state';
import { LoginRoute } from '../routes/auth-routes';

/** For the `redirect` of routes that need a signed-in user: leads guests to the login page and back afterwards. */
export const AuthRequiredMixin = {
  defaultRedirect({ location, container }: { location: ParsedLocation; container: Container }) {
    const isGuest = container.read(signInStateProvider) === 'signedOut';
    return isGuest ? LoginRoute.at({ redirectTo: location.text }) : null;
  },
};
