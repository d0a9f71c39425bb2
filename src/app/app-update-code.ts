/*
 * Carries the update controller's state into the answers that the rest of the app reads. It is
 * meant to be fetched by a dynamic import, which keeps the feature out of the start.
 */
import type { Ref } from '@/core/state/provider';
import { requiresForceGate } from '@/features/app-update/domain/app-update-state';
import { appUpdateControllerProvider } from '@/features/app-update/presentation/app-update-controller';
import type { OptionalUpdate } from '@/shared/start-up/start-up-answers';

export { triggerManualAppUpdateCheck } from '@/features/app-update/presentation/trigger-manual-app-update-check';
export { appUpdateControllerProvider };

/** Keeps the answer true for as long as nothing but the update may be shown. */
export function followForceGate(ref: Ref<boolean>): void {
  // While there is no data the answer is false, so the gate holds nobody up before a check has
  // told something.
  ref.listen(
    appUpdateControllerProvider,
    ({ data }) => ref.set(data !== undefined && requiresForceGate(data)),
    {
      immediate: true,
    },
  );
}

/**
 * The info is passed on under 'optionalUpdate' alone; another status, or no data, takes the offer
 * back.
 */
export function followOptionalUpdate(ref: Ref<OptionalUpdate | null>): void {
  ref.listen(
    appUpdateControllerProvider,
    ({ data }) => ref.set(data?.status === 'optionalUpdate' ? data.info : null),
    { immediate: true },
  );
}
