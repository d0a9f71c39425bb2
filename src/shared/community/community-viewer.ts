import type { Ref } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';

/** Who looks; null for a guest. Whoever watches is built anew for another viewer. */
export function watchViewerId(ref: Ref): string | null {
  return ref.watch(currentUserIdProvider, (id) => id?.trim() || null);
}
