import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { anna, openTestAccount } from '../account/open-test-account';
import type { User } from '../account/user';
import { MadeUpCommunity } from './made-up-community';

interface TestCommunity {
  /** Another phone's: two people in one community. */
  readonly community?: MadeUpCommunity;
  /** Whose phone it is. */
  readonly user?: User;
  readonly postCount?: number;
  /** What the device has kept, by key. */
  readonly stored?: Readonly<Record<string, unknown>>;
}

/** For tests: Anna's phone in a community in which two others post, or somebody else's in the same. */
export function openTestCommunity({
  postCount = 6,
  stored = {},
  community = newCommunity(postCount),
  user = anna,
}: TestCommunity = {}) {
  const rows = new Map<string, CacheTableData>(
    Object.entries(stored).map(([key, value]) => [
      key,
      { key, value: JSON.stringify(value), expiration: Number.MAX_SAFE_INTEGER },
    ]),
  );
  const database = new AppDatabase(async (call) => {
    if ('read' in call) return rows.get(call.read) ?? null;
    for (const [key, row] of call.write) row ? rows.set(key, row) : rows.delete(key);
  });
  const account = openTestAccount(user, [
    override(communityApiProvider, () => community.api(user === anna ? undefined : () => user.id)),
    override(authApiProvider, () => ({}) as never),
    override(appDatabaseProvider, () => database),
  ]);
  return { ...account, community, rows };
}

function newCommunity(postCount: number): MadeUpCommunity {
  const posts = Array.from({ length: postCount }, (_, at) => ({
    id: String(at + 1),
    authorId: `author${at % 2}`,
  }));
  return new MadeUpCommunity(posts, anna.id);
}
