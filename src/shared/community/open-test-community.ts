import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { Override } from '@/core/state/container';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { anna, openTestAccount } from '../auth/open-test-account';
import { MadeUpCommunity } from './made-up-community';

/** For tests: Anna's phone in a community of six posts by two others. `stored` is what the device has kept. */
export function openTestCommunity(
  stored: Readonly<Record<string, unknown>> = {},
  overrides: readonly Override[] = [],
) {
  const posts = Array.from({ length: 6 }, (_, at) => ({ id: String(at + 1), authorId: `author${at % 2}` }));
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
    ...overrides,
  ]);
  return { ...account, community, rows };
}
