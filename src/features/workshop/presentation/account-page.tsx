/*
 * Lists the actions on the signed-in account as rows and shows how the last one went beside the
 * name. Most rows go through one wrapper that writes a progress text, awaits the work and then
 * writes its answer or its error. The rows are built anew on each render from the profile and the
 * saved accounts, so they follow a switch or a logout.
 */
import { useState } from 'react';
import { apiHttpClientProvider } from '@/core/network/api-http-client';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider, savedAccountsProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';

const MANY = 50;

/** Who is signed in, and whatever can be done about it, one row each. */
export function AccountPage() {
  const screen = useScreen();
  const profile = useWatch(currentUserProfileProvider);
  // Only the data is selected, and until there is some the list counts as empty, so no row for
  // switching appears.
  const saved = useWatch(savedAccountsProvider, ({ data }) => data) ?? [];
  const actions = useHandle(currentUserActionsProvider);
  const client = useHandle(apiHttpClientProvider);
  const [outcome, setOutcome] = useState('');

  // Returns a handler and starts nothing itself. Both outcomes of the promise end as text: an
  // answer of null or undefined reads 好了, a rejection reads as its message.
  const run = (name: string, work: () => Promise<unknown>) => async () => {
    setOutcome(`${name}…`);
    const end = await work().then(
      (answer) => answer ?? '好了',
      (error) => error.message,
    );
    setOutcome(`${name}：${end}`);
  };
  // All the requests are started before the first is awaited, so they are under way together.
  // Promise.all rejects as soon as one fails, so the success text needs all 50. The set drops
  // repeated ids: 50 answers for one user give a size of 1.
  const askOften = async () => {
    const asked = Array.from({ length: MANY }, () => client.get<{ userId: string }>('/p/user/userInfo'));
    const ids = new Set((await Promise.all(asked)).map((user) => user?.userId));
    return `${MANY} 个请求都成功了，来自 ${ids.size} 个账号`;
  };

  // Login opens a page and has no outcome to report, so it skips the wrapper. The account in use
  // is left out of the switch rows; for a guest there is no id to match, and every saved account
  // is offered.
  const rows = [
    { name: '登录', detail: '打开登录页', run: () => AppRouteFacade.pushLogin(screen) },
    { name: '同时发送 50 个请求', detail: '令牌过期时只续期一次', run: run('请求', askOften) },
    { name: '退出登录', detail: '', run: run('退出', () => actions.logout()) },
    ...saved
      .filter(({ userId }) => userId !== profile?.userId)
      .map(({ userId, nickName }) => ({
        name: `切换到 ${nickName}`,
        detail: '不用再次登录',
        run: run('切换', () => actions.switchSavedAccount(userId)),
      })),
  ];
  return (
    <MvAppScaffold title="账号" backgroundMode="twoColors">
      <p>
        <strong data-testid="who">{profile?.nickName ?? '游客'}</strong> {outcome}
      </p>
      <MvTileGroup borderRadius={mvRadius.medium} showDividers>
        {rows.map(({ name, detail, run }) => (
          <MineActionTile key={name} title={name} value={detail} onTap={run} />
        ))}
      </MvTileGroup>
    </MvAppScaffold>
  );
}
