import { useListen } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';

/** A sheet that was opened for one user's money closes when somebody else signs in. */
export function useEndWithAccount(): void {
  const screen = useScreen();
  useListen(currentUserIdProvider, () => screen.close());
}
