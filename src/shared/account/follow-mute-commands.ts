/*
 * Keeps one command listener registered with messaging for whoever is signed in. News of the
 * profile goes to follow, which drops the former listener, waits for messaging's session and
 * registers hear; hear passes the one relevant command on to refresh. A generation tells a waiting
 * follow that it has been overtaken.
 */
import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import type { ImCommand } from '../im/im-command';
import { imSessionCoordinatorProvider } from '../im/im-session-coordinator';
import { currentUserProfileProvider, currentUserProfileStateProvider } from './current-user';
import { currentUserActionsProvider } from './current-user-actions';

const LISTENER = 'user_interaction_mute_im_command';
const COMMAND = 'userMuteChanged';

/**
 * Reads the signed-in user again when the service says that a ban of theirs has changed. The command says nothing more.
 * Answers how to stop.
 */
export function followMuteCommands(container: Container): () => void {
  const coordinator = container.read(imSessionCoordinatorProvider);
  const generations = new Generations();
  // Set only once the listener is registered. It stays null during a sign-in and after a failed
  // one, so news of the same user then starts over.
  let listeningFor: string | null = null;

  const stop = () => {
    // Needed even with no listener registered, because a follow may still be waiting for its
    // session.
    generations.end();
    if (listeningFor !== null) coordinator.removeCommandListener(LISTENER);
    listeningFor = null;
  };

  const hear = ({ cmd }: ImCommand) => {
    if (cmd === COMMAND) void refresh();
  };

  const refresh = async () => {
    try {
      await container.read(currentUserActionsProvider).refreshUser({ force: true });
      // Read after the refresh has ended, so the log shows the new value.
      const isMuted = container.read(currentUserProfileProvider)?.muted ?? false;
      Log.i(`[UserInteractionMuteImSource] userMuteChanged 已刷新 userInfo， muted=${isMuted}`);
    } catch (error) {
      Log.e('[UserInteractionMuteImSource] userMuteChanged 后刷新 userInfo 失败', error);
    }
  };

  /** After a failure the next news of the same user is the next try. */
  const follow = async (userId: string | null) => {
    if (userId && userId === listeningFor) return;
    stop();
    if (!userId) return;
    const generation = generations.next();
    try {
      await coordinator.ensureUserSession();
      // The user may have changed during the wait; going on would register a listener for somebody
      // who has left.
      if (!generation.isCurrent) return;
      coordinator.addCommandListener(LISTENER, hear);
      listeningFor = userId;
    } catch (error) {
      Log.e('[UserInteractionMuteImSource] 启动禁言命令监听失败', error);
    }
  };

  // Immediate, so a user who is already signed in is followed without waiting for a change. A
  // blank id counts as nobody.
  const unfollow = container.listen(
    currentUserProfileStateProvider,
    ({ data }) => void follow(data?.userId.trim() || null),
    { immediate: true },
  );
  return () => {
    unfollow();
    stop();
  };
}
