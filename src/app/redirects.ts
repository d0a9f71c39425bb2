/** The rules that hold for every location: an update that must be installed first, then youth mode's lock. */
import type { Container } from '@/core/state/container';
import type { ParsedLocation } from '@/router/location';
import type { PageStack } from '@/router/page-stack';
import { requiresForceGateProvider, youthModeEnabledProvider } from '@/shared/navigation/feature-answers';
import { youthModeRedirectPath } from '@/shared/navigation/youth-mode-lock';
import { AppUpdateRoute } from '@/shared/routes/app-update-routes';

/** Another location to open in place of this one; null when the way is free. */
export function redirectEverywhere(container: Container, { path }: ParsedLocation): string | null {
  if (container.read(requiresForceGateProvider) && path !== AppUpdateRoute.pattern)
    return AppUpdateRoute.at();
  return youthModeRedirectPath(path, container.read(youthModeEnabledProvider));
}

/** Applies the rules to the page that is open whenever their answer may have changed. Answers how to stop. */
export function keepRedirecting(stack: PageStack): () => void {
  const refresh = () => stack.refresh();
  const stops = [requiresForceGateProvider, youthModeEnabledProvider].map((rule) =>
    stack.container.listen(rule, refresh),
  );
  return () => {
    for (const stop of stops) stop();
  };
}
