import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { anna, openTestAccount } from '../auth/open-test-account';
import { MadeUpCommunity } from './made-up-community';

interface TestCommunity {
  readonly postCount?: number;
  /** What the device has kept, by key. */
  readonly stored?: Readonly<Record<string, unknown>>;
}

/** For tests: Anna's phone in a community in which two others post. */
export function openTestCommunity({ postCount = 6, stored = {} }: TestCommunity = {}) {
  const posts = Array.from({ length: postCount }, (_, at) => ({
    id: String(at + 1),
    authorId: `author${at % 2}`,
  }));
  const community = new MadeUpCommunity(posts, 'anna');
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
  const account = openTestAccount(anna, [
    override(communityApiProvider, () => community.api),
    override(authApiProvider, () => ({}) as never),
    override(appDatabaseProvider, () => database),
  ]);
  return { ...account, community, rows };
}
