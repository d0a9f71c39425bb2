import type { CurrentUserProfile } from '@/shared/account/current-user-profile';

/** Blank for who has none. */
export const avatarOf = (profile: CurrentUserProfile | null): string =>
  profile?.avatarUrl?.trim() || profile?.pic?.trim() || '';
