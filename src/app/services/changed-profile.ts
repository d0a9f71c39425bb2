import type { PageStack } from '@/router/page-stack';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { imServiceProvider } from '@/shared/im/im-service';

const LISTENER = 'profile';

/** The user may have changed their name, picture or number on another phone, also while nothing could reach this one. */
export function start({ container }: PageStack): void {
  const im = container.read(imServiceProvider);
  const readAgain = () => void container.read(currentUserActionsProvider).refreshUser({ force: true });
  im.addCommandListener(LISTENER, ({ cmd }) => cmd === 'profileChanged' && readAgain());
  im.addConnectionStatusListener(LISTENER, (status) => status === 'connected' && readAgain());
}
