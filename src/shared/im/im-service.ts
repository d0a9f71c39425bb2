import { provide } from '@/core/state/provider';

/** The messaging cloud, as far as it is asked for yet. */
export interface TencentImService {
  /** Ends at once when it is ready already. May fail, and can then be tried again. */
  ensureInitialized(): Promise<void>;
}

export const imServiceProvider = provide<TencentImService>(
  'imServiceProvider',
  () => ({ ensureInitialized: async () => {} }),
  { keep: 'app' },
);
