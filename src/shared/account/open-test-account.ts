/*
 * Builds a container for tests in which the account state is set by hand. The auth controller's
 * provider is replaced by one that starts with the given user, or with null for nobody, and the
 * returned functions push later states through that same provider. Later overrides are listed
 * after this one, and commands fill in only those controller methods that a test needs.
 */
import { AsyncValue } from '@/core/state/async-value';
import { Container, type Override, override } from '@/core/state/container';
import { type AuthController, authControllerProvider } from '../ports/auth';
import { currentUserIdProvider } from './current-user-id';
import type { User } from './user';

export const anna: User = {
  id: 'anna',
  username: 'anna01',
  nickName: 'Anna',
  avatarUrl: null,
  sex: '0',
  userMobile: null,
  mobile: null,
  pic: '/anna.svg',
  backgroundPic: null,
  birthDate: null,
  region: null,
  signature: null,
  level: 3,
  score: null,
  gender: 2,
  focusOn: 4,
  fans: 5,
  isVip: 0,
  anchorType: null,
  anchorLevel: null,
  userNo: 10020,
  prettyNo: null,
  prettyNoExpireTimeMillis: null,
  fanClubName: null,
  intimacyRankTop: { userId: 'ben', nickName: 'Ben', avatarUrl: null },
  contributionRankTop: null,
  muted: false,
  muteDetails: [],
};

/** For tests: a container in which somebody is signed in, or nobody, and the way to change that. */
export function openTestAccount(
  user: User | null,
  overrides: readonly Override[] = [],
  commands: Partial<AuthController> = {},
) {
  // Set when the override below is built, so signIn and read work only once something has read
  // authControllerProvider in this container.
  let change!: (state: AsyncValue<User | null>) => void;
  const container = new Container({
    account: currentUserIdProvider,
    overrides: [
      override(authControllerProvider, (ref) => {
        change = (state) => ref.set(state);
        return { ...AsyncValue.data(user), ...commands };
      }),
      ...overrides,
    ],
  });
  return {
    container,
    signIn: (next: User | null) => change(AsyncValue.data(next)),
    read: (state: AsyncValue<User | null>) => change(state),
  };
}
