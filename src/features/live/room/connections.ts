/*
 * Answers the live anchor auth port from the live repository, which is imported on demand.
 */
import { liveAnchorAuthCheckerProvider } from '@/shared/ports/live';
import { answer } from '@/shared/ports/port';

const repository = () => import('./data/live-repository');

export const connections = [
  answer(liveAnchorAuthCheckerProvider, repository, ({ liveRepositoryProvider }, { container }) => {
    const live = container.handle(liveRepositoryProvider);
    return {
      checkAuthStatus: live.checkAuthStatus,
      // Waits for the submission and drops its result; a failure still reaches the caller.
      submitAnchorAuth: async (application) => void (await live.submitAnchorAuth(application)),
    };
  }),
];
