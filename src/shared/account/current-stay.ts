import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from './current-user-id';

let stays = 0;

/**
 * Another number as soon as a signed-in user has left. A guest who signs in goes on in the same stay, and finds what they
 * were looking at as it was.
 */
export const currentStayProvider = provide<number>(
  'currentStayProvider',
  (ref) => {
    ref.watch(currentUserIdProvider);
    return ref.previous ?? ++stays;
  },
  { keep: 'app' },
);
