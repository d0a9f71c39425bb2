import { NetworkException } from './network-exception';

/**
 * For an act that has failed: it counts as done where `isDone` finds it so, since only the answer got lost, or the service says
 * that it can't be done twice. While nobody can look, it has failed.
 *
 *     api.quitFanClub(club).catch(unlessDone(async () => (await api.getHome(club))?.isMember === false))
 */
export const unlessDone =
  (isDone: () => Promise<boolean>) =>
  async (failure: unknown): Promise<null> => {
    // Whoever has signed in meanwhile would find their own things.
    if (NetworkException.isCancelled(failure) || !(await isDone().catch(() => false))) throw failure;
    return null;
  };
