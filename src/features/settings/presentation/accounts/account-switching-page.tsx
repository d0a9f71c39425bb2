/*
 * Lists the saved accounts and lets the user switch to one, remove one or sign in to another. Each
 * of the three actions runs through its own one-at-a-time guard and, once it has worked,
 * invalidates the saved accounts so that the list is read afresh. The user may leave while an
 * action is waiting, so each looks at the screen again before it shows something or navigates.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { NetworkException } from '@/core/network/network-exception';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { savedAccountsProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { mineUserRightsProvider } from '@/shared/account/mine-user-rights';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './account-switching-page.module.css';
import { AccountSwitchingAccountRow, AccountSwitchingAddAccountRow } from './account-switching-rows';

/** The accounts that this phone can go back to: one tap switches, and what is no longer used can be forgotten. */
export function AccountSwitchingPage() {
  const screen = useScreen();
  const container = useContainer();
  const currentUserId = useWatch(currentUserIdProvider);
  // Without data the list is empty, and only the row for adding an account shows.
  const accounts = useWatch(savedAccountsProvider, ({ data }) => data ?? []);
  const [isManaging, setManaging] = useState(false);
  const readAgain = () => container.invalidate(savedAccountsProvider);
  // Stays silent when there are no words for the error or the page is no longer shown.
  const fail = (words: string | null) => {
    if (screen.isShown && words) MvToast.show(screen, words, { type: 'error' });
  };

  const [, switchTo] = useOneAtATime(async (userId: string) => {
    try {
      await container.read(currentUserActionsProvider).switchSavedAccount(userId);
    } catch (error) {
      Log.w('切换账号失败', error);
      // A network failure says nothing about the saved accounts. After any other error the list
      // may no longer hold, so it is read again.
      if (!(error instanceof NetworkException)) readAgain();
      return fail(userWordsOf(error));
    }
    // While a switch from an earlier visit to this page still runs, nothing was done.
    if (container.read(currentUserIdProvider) !== userId) return;
    readAgain();
    // Not awaited: going home doesn't depend on the new account's rights.
    void container.handle(mineUserRightsProvider).refresh();
    // Whoever didn't wait and signs in somebody else by now isn't taken away from that.
    if (screen.isOnTop) AppRouteFacade.goHome(screen);
  });
  const [, remove] = useOneAtATime(async (userId: string) => {
    const isWanted = await MvModal.showConfirm(
      screen,
      pick(
        '仅清除本地登录记录，不会注销此账号',
        'Only the local sign-in record will be cleared. This account will not be deleted.',
      ),
      { title: pick('确定退出此账号?', 'Remove this account?'), preset: 'splitAction' },
    );
    // The page may have been left while the question was open; then nothing is removed, even after
    // a yes.
    if (!isWanted || !screen.isShown) return;
    try {
      await container.read(currentUserActionsProvider).removeSavedAccount(userId);
      // Only after the removal has finished, or the list could be read with the account still in
      // it.
      readAgain();
    } catch (error) {
      Log.e('移除本机账号失败', error);
      // An error without words of its own still gets a general message here, whereas a failed
      // switch without words is only logged.
      fail(userWordsOf(error) ?? pick('操作失败，请稍后重试', 'Operation failed, please try again later'));
    }
  });
  const [, signIn] = useOneAtATime(async () => {
    await AppRouteFacade.pushLoginThenHome(screen);
    // The sign-in may have added an account, so the list is read again if the user has come back
    // to this page.
    if (screen.isShown) readAgain();
  });
  // Managing changes what the rows offer: removal instead of switching, and no adding. The rows
  // decide that themselves, so the handlers are passed to each of them in both modes.
  return (
    <MvAppScaffold
      title={pick('账号管理', 'Account Management')}
      backgroundColor="#f1f2f6"
      actions={
        <MvAppScaffoldAction onTap={() => setManaging(!isManaging)}>
          {isManaging ? pick('完成', 'Done') : pick('管理', 'Manage')}
        </MvAppScaffoldAction>
      }
      body={
        <MvScrollView className={styles.page}>
          {accounts.map((account) => (
            <AccountSwitchingAccountRow
              key={account.userId}
              account={account}
              isCurrent={account.userId === currentUserId}
              isManaging={isManaging}
              onTap={() => void switchTo(account.userId)}
              onRemove={() => void remove(account.userId)}
            />
          ))}
          <AccountSwitchingAddAccountRow disabled={isManaging} onTap={() => void signIn()} />
        </MvScrollView>
      }
    />
  );
}
