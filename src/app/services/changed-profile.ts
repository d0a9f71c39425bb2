import type { PageStack } from '@/router/page-stack';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { imServiceProvider } from '@/shared/im/im-service';

/** The user may have changed their name, picture or number on another phone. */
export function start({ container }: PageStack): void {
  container.read(imServiceProvider).addCommandListener('profile', ({ cmd }) => {
    if (cmd === 'profileChanged')
      void container.read(currentUserActionsProvider).refreshUser({ force: true });
  });
}
