import { provide } from '@/core/state/provider';
import { authControllerProvider } from '../ports/auth';

/** "loading" while nobody can tell yet; a failure to find out counts as "signedOut". */
export type SignInState = 'loading' | 'signedIn' | 'signedOut';

export const signInStateProvider = provide<SignInState>(
  'signInStateProvider',
  (ref) =>
    ref.watch(authControllerProvider, ({ status, data }) => {
      if (data) return 'signedIn';
      return status === 'loading' ? 'loading' : 'signedOut';
    }),
  { keep: 'app' },
);
