import { useEffect, useRef } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { parseLocation } from '@/router/location';
import type { TypedRoute } from '@/router/typed-route';
import { inAppNotificationCenterProvider } from './in-app-notification-center';

/**
 * For a page that shows things which have pages of their own: `act` hears which one the user has just been told of, since
 * it isn't any more as it is shown.
 */
export function useNewsOf<P, Extra, Result>(
  route: TypedRoute<P, Extra, Result>,
  act: (which: P) => unknown,
): void {
  const center = useHandle(inAppNotificationCenterProvider);
  const newest = useRef(act);
  newest.current = act;
  useEffect(
    () =>
      center.published.listen(({ action }) => {
        const place = action?.kind === 'routeLocation' ? parseLocation(action.location) : null;
        const which = place && route.read(place);
        if (which) newest.current(which);
      }),
    [center, route],
  );
}
