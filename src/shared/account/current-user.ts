/**
 * The signed-in user, for everybody. All of it follows from `authControllerProvider`, so a refresh, a change of the profile, a
 * sign-out and another account reach every screen by themselves.
 */
import { clock } from '@/core/async/clock';
import type { AsyncValue } from '@/core/state/async-value';
import { provide, provideAsync, provideAsyncFamily } from '@/core/state/provider';
import {
  authControllerProvider,
  authRepositoryProvider,
  type SavedAccount,
  type SocialAccountBindings,
} from '../ports/auth';
import { currentUserIdProvider } from './current-user-id';
import { CurrentUserProfile } from './current-user-profile';
import type { User } from './user';

const kept = { keep: 'app' } as const;

/** Null for a guest, and until it is known who is signed in. Stays the same object until the user changes. */
export const currentUserProfileProvider = provide<CurrentUserProfile | null>(
  'currentUserProfileProvider',
  (ref) => {
    const user = ref.watch(authControllerProvider, ({ data }) => data ?? null);
    return user && CurrentUserProfile.ofUser(user);
  },
  kept,
);

/** The profile, with the state of its being read; the last one stays while it is read again. */
export const currentUserProfileStateProvider = provide<AsyncValue<CurrentUserProfile | null>>(
  'currentUserProfileStateProvider',
  (ref) => {
    const profile = ref.watch(currentUserProfileProvider);
    return asFarAsKnown(ref.watch(authControllerProvider), () => profile);
  },
  kept,
);

export const currentUserAvatarUrlProvider = provide<string | null>(
  'currentUserAvatarUrlProvider',
  (ref) => ref.watch(authControllerProvider, ({ data }) => data?.avatarUrl ?? data?.pic ?? null),
  kept,
);

export const currentUserLoadingProvider = provide<boolean>(
  'currentUserLoadingProvider',
  (ref) => ref.watch(authControllerProvider, ({ status }) => status === 'loading'),
  kept,
);

/** For who can wait: `container.future(hasCurrentUserProvider)` ends when it is known whether somebody is signed in. */
export const hasCurrentUserProvider = provide<AsyncValue<boolean>>(
  'hasCurrentUserProvider',
  (ref) => asFarAsKnown(ref.watch(authControllerProvider), (user) => user !== null),
  kept,
);

/** Any user's profile, as their home page shows it. */
export const sharedUserProfileProvider = provideAsyncFamily<string | null, CurrentUserProfile | null>(
  'sharedUserProfileProvider',
  async (ref, userId) => {
    const home = await ref.handle(authRepositoryProvider).getUserHomePage(userId);
    return home && CurrentUserProfile.ofHomePage(home);
  },
);

/** The accounts that this device can go back to, the last used first. The signed-in one is always among them. */
export const savedAccountsProvider = provideAsync<readonly SavedAccount[]>(
  'savedAccountsProvider',
  async (ref) => {
    const profile = ref.watch(currentUserProfileProvider);
    const accounts = await ref.handle(authRepositoryProvider).getSavedAccounts();
    if (!profile || accounts.some(({ userId }) => userId === profile.userId)) return accounts;
    const { userId, nickName, username, avatarUrl, pic, userNo } = profile;
    const current: SavedAccount = {
      userId,
      nickName: nickName ?? username,
      avatarUrl: avatarUrl ?? pic,
      userNo,
      lastUsedAt: new Date(clock.now()),
    };
    return [current, ...accounts];
  },
  kept,
);

const unbound = { bound: false, nickName: null };

/** Read afresh for each account and each time that a page begins to show it, not with every refresh of the user. */
export const currentUserSocialAccountBindingsProvider = provideAsync<SocialAccountBindings>(
  'currentUserSocialAccountBindingsProvider',
  async (ref) => {
    const isSignedIn = ref.watch(currentUserIdProvider) !== null;
    if (!isSignedIn) return { wechatApp: unbound, appleApp: unbound };
    return ref.handle(authRepositoryProvider).getSocialAccountBindings();
  },
  { of: 'account' },
);

function asFarAsKnown<T>(state: AsyncValue<User | null>, take: (user: User | null) => T): AsyncValue<T> {
  return { ...state, data: state.data === undefined ? undefined : take(state.data) } as AsyncValue<T>;
}
