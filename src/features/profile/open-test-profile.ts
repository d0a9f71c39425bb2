/*
 * Builds a signed-in account whose network and database are replaced by plain objects, so that
 * profile code runs in a test without either. The fake APIs look up their replies by name in
 * `answers`, and the fake database reads and writes `rows`. The same map is returned with the
 * account, so passing it to a second call starts again with what the first one stored.
 */
import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { CommunityPostDto } from '@/core/network/api/community/community-post-dto';
import { UserHomePageDto } from '@/core/network/api/user/user-dto';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { type AuthRepository, authRepositoryProvider } from '@/shared/ports/auth';

/**
 * For tests: the phone of Anna, who looks at Ben (7). `rows` is what it keeps from one start to the next, `answers` what the
 * service says; one that is missing finds no line.
 */
export function openTestProfile(
  answers: Readonly<Record<string, (ask: { readonly pageNo: number }) => unknown>>,
  rows = new Map<string, CacheTableData>(),
) {
  const ask =
    (name: string) =>
    async (given: never): Promise<never> => {
      // Looked up at the time of the call. A name without an answer rejects with a
      // NetworkException, so a test gets a failing request by leaving the name out.
      const answer = answers[name];
      if (!answer) throw new NetworkException('offline');
      return answer(given) as never;
    };
  // A call with `read` gives one row or null. Any other is a batch of writes, in which a missing
  // row deletes its key.
  const database = new AppDatabase(async (call) => {
    if ('read' in call) return rows.get(call.read) ?? null;
    for (const [key, row] of call.write) row ? rows.set(key, row) : rows.delete(key);
  });
  const api = {
    post: { pageUserPosts: ask('posts'), fetchPostDetail: ask('post') },
    like: { pageMyLikes: ask('likes') },
    stats: { queryUserStats: ask('stats') },
    follow: { fetchRelation: ask('relation') },
  };
  const account = openTestAccount(anna, [
    override(communityApiProvider, () => api as never),
    override(authApiProvider, () => ({}) as never),
    override(appDatabaseProvider, () => database),
    override(authRepositoryProvider, () => ({ getUserHomePage: ask('home') }) as unknown as AuthRepository),
  ]);
  return { ...account, rows };
}

export const ben = UserHomePageDto.fromJson({
  userId: '7',
  nickName: 'Ben',
  sex: 'M',
  signature: 'hi',
  followCount: 3,
});
/**
 * testPosts(3, 4) gives two liked posts by Ben, with the texts 'post 3' and 'post 4'.
 */
export const testPosts = (...ids: readonly number[]) =>
  ids.map((id) =>
    CommunityPostDto.fromJson({ postId: `${id}`, authorId: '7', content: `post ${id}`, liked: true }),
  );
