/** The rules that hold for every location: an update that must be installed first, then youth mode's lock. */
import type { AsyncValue } from '@/core/state/async-value';
import type { Container } from '@/core/state/container';
import type { ParsedLocation } from '@/router/location';
import type { PageStack } from '@/router/page-stack';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { youthModeRedirectPath } from '@/shared/navigation/youth-mode-lock';
import { youthModeEnabledProvider } from '@/shared/navigation/youth-mode-state';
import { appUpdateControllerProvider } from '@/shared/ports/app-update';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';
import { type AppUpdateState, requiresForceGate } from '@/shared/start-up/app-update-state';

/** An update is out without which the app must not be used. */
export const isGated = ({ data }: AsyncValue<AppUpdateState>) =>
  data !== undefined && requiresForceGate(data);

/** Another location to open in place of this one; null when the way is free. */
export function redirectEverywhere(container: Container, { path }: ParsedLocation): string | null {
  if (isGated(container.read(appUpdateControllerProvider)) && path !== AppUpdateRoute.pattern)
    return AppUpdateRoute.at();
  return youthModeRedirectPath(path, container.read(youthModeEnabledProvider));
}

/** Applies the rules to the page that is open whenever their answer may have changed. Answers how to stop. */
export function keepRedirecting(stack: PageStack): () => void {
  const refresh = () => stack.refresh();
  const stops = [
    stack.container.listen(appUpdateControllerProvider, isGated, refresh),
    stack.container.listen(youthModeEnabledProvider, refresh),
    // Who opens a page for users by its link may turn out to be a guest. Whoever signs out is led away by that.
    stack.container.listen(signInStateProvider, (state, before) => {
      if (state === 'signedOut' && before === 'loading') refresh();
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}
