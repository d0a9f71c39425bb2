/*
 * Answers questions about updates before the code for them has come. An answer starts with a value
 * that holds nobody up, or waits for the fetch, and the fetched code takes over from there.
 */
import { type Override, override } from '@/core/state/container';
import { requiresForceGateProvider } from '@/shared/navigation/feature-answers';
import { manualAppUpdateCheckProvider } from '@/shared/start-up/manual-app-update-check';
import { appUpdateChecksProvider, optionalUpdateProvider } from '@/shared/start-up/start-up-answers';
import { fetchAfterFirstPage } from '../after-first-page';

const fetchCode = () => fetchAfterFirstPage(() => import('../app-update-code'));

/** The gate is asked for with the first location, so the code is on its way while the first page is shown. */
export const connections: readonly Override[] = [
  override(requiresForceGateProvider, (ref) => {
    // Until the code is here the answer stays false, so the first location opens without waiting.
    void fetchCode().then((code) => code.followForceGate(ref));
    return false;
  }),
  override(optionalUpdateProvider, (ref) => {
    void fetchCode().then((code) => code.followOptionalUpdate(ref));
    return null;
  }),
  override(appUpdateChecksProvider, ({ container }) => {
    const controller = async () => container.handle((await fetchCode()).appUpdateControllerProvider);
    // This answer is wanted at once and can't wait for the fetch; until the controller is here it
    // is false.
    let consumeOptionalPrompt = () => false;
    void controller().then((loaded) => {
      consumeOptionalPrompt = () => loaded.consumeOptionalPromptIfNeeded();
    });
    return {
      checkOnStartup: async () => (await controller()).checkOnStartup(),
      checkOnResume: async () => (await controller()).checkOnResume(),
      // Looks the function up at the call. Handing over the variable itself would fix the early
      // one that answers false.
      consumeOptionalPromptIfNeeded: () => consumeOptionalPrompt(),
    };
  }),
  override(
    manualAppUpdateCheckProvider,
    () => async (screen) => (await fetchCode()).triggerManualAppUpdateCheck(screen),
  ),
];
