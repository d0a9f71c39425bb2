import type { PageStack } from '@/router/page-stack';
import { followMuteCommands } from '@/shared/account/follow-mute-commands';

/** Lets the service tell the app that the user has been muted, or may speak again. */
export function start({ container }: PageStack): void {
  followMuteCommands(container);
}
