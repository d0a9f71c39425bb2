/*
 * Shows the payout accounts in two tabs, personal cards and companies, and lets the user add one,
 * delete one or make one the default. The lists come from `settlementAuthControllerProvider`; the
 * default shown is a local choice laid over what the service says. Changing it is optimistic: the
 * choice shows first, the request follows, and a failure takes it back and reloads. Submitting a
 * form on one of the add pages invalidates the same provider, which is how a new account gets into
 * these lists.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { useWhenNotified } from '@/shared/notifications/use-when-notified';
import {
  SettlementAuthAddBankCardRoute,
  SettlementAuthAddEnterpriseRoute,
} from '@/shared/routes/certification-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { settlementAuthControllerProvider } from '../../data/settlement-accounts';
import {
  isEnterpriseSettlementAccount,
  isPersonalBankCardSettlementAccount,
  type SettlementAccount,
} from '../../domain/settlement-account';
import { SettlementAccountInfoCard } from './settlement-account-info-card';
import styles from './settlement-auth-page.module.css';

/** Where income is paid out to: the user's own cards, and companies. */
export function SettlementAuthPage() {
  const screen = useScreen();
  const container = useContainer();
  const tabs = usePagerController();
  // Index 1 must remain the place of the company tab in `tabs` below, or the button in the bar
  // would open the wrong form.
  const isAtCompanies = usePagerIndex(tabs) === 1;
  // Needed only to find the service's default; the lists get their accounts from `LoadedView`.
  const accounts = useWatch(settlementAuthControllerProvider, ({ data }) => data);
  /** Chosen here; else the service's. */
  const [chosenId, choose] = useState<string | null>(null);
  // The local choice wins, then the first account that has `isDefault` 1, then none. If the
  // service says 'a' and the user chose 'b', 'b' is shown; once the choice is null again, 'a' is.
  const defaultId = chosenId ?? accounts?.find(({ isDefault }) => isDefault === 1)?.authId ?? null;

  // Never rejects: a failed refresh gives null, which `makeDefault` uses to tell whether the
  // service has answered.
  const reload = () => container.refresh(settlementAuthControllerProvider).catch(() => null);
  useWhenNotified(() => void reload());
  // Used by the button in the bar and by the empty list, so both lead to the same form.
  const addCard = () => void screen.push(SettlementAuthAddBankCardRoute.to({}));
  const addCompany = () => void screen.push(SettlementAuthAddEnterpriseRoute.to({}));
  // `chosenId` in here keeps the value from the render that made this function. `choose(authId)`
  // does not alter it, so it still holds the earlier choice to go back to.
  const [, makeDefault] = useOneAtATime(async (authId: string) => {
    // The switches follow at once, and go back if the service refuses.
    choose(authId);
    // Success and failure both become a boolean, so a refusal goes on to the rollback below and
    // does not leave the function as an error.
    const isDone = await container
      .read(certificationRepositoryProvider)
      .setDefaultAccount({ authId })
      .then(
        () => true,
        () => false,
      );
    // Say the service has 'a', nothing was chosen and the user taps 'b'. On failure the choice
    // goes back to null and 'a' shows at once. If the reload works, the choice is cleared and the
    // fresh answer decides, which may be 'b'; if it fails too, the earlier choice stands.
    if (!isDone) {
      choose(chosenId);
      // It may have been done though the answer was lost: the service knows.
      if (await reload()) choose(null);
    } else if (screen.isShown)
      MvToast.show(screen, pick('修改提现账户成功', 'Default payout account updated'), { type: 'success' });
  });

  // Builds the page of either tab. Both compare with the same `defaultId`, so choosing a company
  // turns off the card chosen before. An account without an id is keyed by its position and is
  // never the default; without the null check it would count as one whenever `defaultId` is null
  // as well.
  const list = (shown: readonly SettlementAccount[], message: string, add: () => void) => (
    <MvListView
      items={shown}
      itemKey={({ authId }, at) => authId ?? String(at)}
      expectedHeight={180}
      itemBuilder={(account) => (
        <SettlementAccountInfoCard
          account={account}
          isDefault={account.authId !== null && account.authId === defaultId}
          onMakeDefault={makeDefault}
          onDeleted={() => {
            // A choice that points to a deleted account would hide the service's default, so it is
            // dropped before the reload.
            if (account.authId === chosenId) choose(null);
            void reload();
          }}
        />
      )}
      header={<div className={styles.top} />}
      hasMore={false}
      endText=""
      loading={false}
      onRefresh={reload}
      emptyView={
        <EmptyView
          picture={AppSvgIcon.mineNull}
          message={message}
          actionLabel={pick('去添加', 'Add now')}
          onAction={add}
        />
      }
    />
  );
  // Each tab filters the same loaded list, so an account that neither check accepts appears in
  // neither.
  return (
    <MvAppScaffold
      title={pick('收款认证', 'Payment verification')}
      actions={
        <div className={styles.add}>
          <MvButton
            size="small"
            label={pick('添加', 'Add')}
            onPressed={isAtCompanies ? addCompany : addCard}
          />
        </div>
      }
      body={
        <LoadedView
          provider={settlementAuthControllerProvider}
          loading={<MvStateView state="loading" message={pick('加载中...', 'Loading...')} />}
          failedMessage={pick('加载失败', 'Load failed')}
        >
          {(all) => (
            <MvTabPages
              controller={tabs}
              isScrollable
              tabs={[
                {
                  label: pick('个人银行卡', 'Personal bank card'),
                  page: list(
                    all.filter(isPersonalBankCardSettlementAccount),
                    pick(
                      '请点击右上角「+ 添加」添加银行卡收款账户',
                      'Tap "+ Add" in the top-right to add a bank card account',
                    ),
                    addCard,
                  ),
                },
                {
                  label: pick('企业/个体户', 'Enterprise/Sole proprietorship'),
                  page: list(
                    all.filter(isEnterpriseSettlementAccount),
                    pick(
                      '请点击右上角「+ 添加」提交企业/个体户收款认证',
                      'Tap "+ Add" in the top-right to submit enterprise verification',
                    ),
                    addCompany,
                  ),
                },
              ]}
            />
          )}
        </LoadedView>
      }
    />
  );
}
