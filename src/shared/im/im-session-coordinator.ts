import { provide } from '@/core/state/provider';

/** A message that tells the app to do something. */
export interface ImCommand {
  readonly name: string;
  /** Who sent the message by the messaging cloud's own word, whatever is written in it; null when it names nobody. */
  readonly senderId: string | null;
}

/** The signed-in user's session with the messaging cloud, as far as it is asked for yet. */
export interface ImSessionCoordinator {
  /** Ends when the signed-in user is signed in there, too. */
  ensureUserSession(): Promise<void>;
  /** Ends the session of whoever was signed in. The next one begins with `ensureUserSession`. */
  logoutUserSession(): Promise<void>;
  /** One listener for each key. */
  addCommandListener(key: string, hear: (command: ImCommand) => void): void;
  removeCommandListener(key: string): void;
}

/** Until messaging answers it, no command comes. */
export const imSessionCoordinatorProvider = provide<ImSessionCoordinator>(
  'imSessionCoordinatorProvider',
  () => ({
    ensureUserSession: async () => {},
    logoutUserSession: async () => {},
    addCommandListener: () => {},
    removeCommandListener: () => {},
  }),
  { keep: 'app' },
);

/** Whether an id is one of the service's own senders. Until messaging answers it, nobody is trusted. */
export const isTrustedServerUidProvider = provide<(senderId: string) => boolean>(
  'isTrustedServerUidProvider',
  () => () => false,
  { keep: 'app' },
);
