import { provide } from '@/core/state/provider';
import { authControllerProvider } from '../ports/auth';

/** Null for a guest. What is marked as the account's own (`keep: 'account'`) goes when it changes. */
export const currentUserIdProvider = provide<string | null>(
  'currentUserIdProvider',
  (ref) => ref.watch(authControllerProvider, ({ data }) => data?.id ?? null),
  { keep: 'app' },
);
