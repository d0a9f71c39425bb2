/*
 * Checks which locations the address routes open or refuse, with which params, and that a guest is
 * sent to the login.
 */
import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

// An addr-id of 'x' is dropped and the editor opens with no params, as for a new address. A flag
// written as 1 instead makes the whole location be refused.
testRoutes(routes, {
  opens: [
    ['/mall_shop/addresses?select-for-checkout=true', '/mall_shop/addresses', { selectForCheckout: true }],
    ['/mall_shop/edit-address?addr-id=x', '/mall_shop/edit-address', {}],
  ],
  refuses: ['/mall_shop/addresses?select-for-checkout=1'],
});

// Only the sign-in state is overridden, so it is the route's own redirect that is tested.
it('a guest signs in before writing an address', () => {
  const guest = override(signInStateProvider, () => 'signedOut');
  const { stack } = openTestStack('/mall_shop/edit-address', [guest], routes);
  expect(stack.view.top?.location?.path).toBe('/login');
});
