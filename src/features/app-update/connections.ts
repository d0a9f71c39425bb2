/*
 * Ties two ports to this feature's code. Each import sits in a function, so building this list
 * loads neither presentation module.
 */
import { appUpdateControllerProvider, triggerManualAppUpdateCheckProvider } from '@/shared/ports/app-update';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    appUpdateControllerProvider,
    () => import('./presentation/app-update-controller'),
    (code) => code.appUpdateControllerProvider,
  ),
  answer(
    triggerManualAppUpdateCheckProvider,
    () => import('./presentation/trigger-manual-app-update-check'),
    (code) => code.triggerManualAppUpdateCheck,
  ),
];
