import { Env } from '@/core/config/env';
import { provide } from '@/core/state/provider';

/** Whether an account of the messaging cloud speaks for the service. Nothing that a message says can make it one. */
export const isServiceAccountProvider = provide<(uid: string) => boolean>(
  'isServiceAccountProvider',
  () => {
    const accounts = new Set(Env.instance.imServiceAccounts.split(',').map(nameOf));
    return (uid) => accounts.has(nameOf(uid));
  },
  { keep: 'app' },
);

const nameOf = (uid: string) => uid.trim().toUpperCase();
