/*
 * Shows what a clan chief has earned above a paged list of the anchors bound to the clan. The list
 * draws its rows from clanBoundAnchorsProvider and carries the earnings card and the heading as
 * its header, while the page loads it again when it opens over a list that is already there. The
 * card watches the FAMILY_INCOME balance itself and leads to withdrawal, conversion and the
 * transactions. The heading takes its count from the same provider as the rows.
 */
import { useEffect } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { useScreen } from '@/router/use-screen';
import { balanceText } from '@/shared/asset/own-balance';
import { MineAnchorLevelBadge } from '@/shared/badges/mine-anchor-level-badge';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { mvDialogGold } from '@/uikit/feedback/dialog/mv-styled-dialog';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type ClanBoundAnchor, clanBoundAnchorsProvider } from '../../data/clan-bound-anchors';
import { convertIncome } from '../conversion/partner-convert-sheet';
import { MineWithdrawRecordsPage } from '../records/mine-withdraw-records-page';
import { useIncomeBalance } from '../use-income-balance';
import { openWithdrawal, useWithdrawButton } from '../withdrawal/open-withdrawal';
import styles from './clan-chief-center-page.module.css';

/**
 * Shared by both buttons of the earnings card. It stands outside the component, so each render
 * passes the same object.
 */
const tight = { padding: '0 12px' };

/** What the chief of a clan has earned, and the anchors who belong to it. */
export function ClanChiefCenterPage() {
  const screen = useScreen();
  const anchors = useHandle(clanBoundAnchorsProvider);
  // A list left ready by an earlier visit is loaded afresh. The effect depends on the handle and
  // not on the state; if it followed the state, each finished load would start the next one.
  useEffect(() => {
    // Who comes for the first time finds them on their way.
    if (anchors.state.status === 'ready') void anchors.load();
  }, [anchors]);
  return (
    <MvAppScaffold
      title={pick('族长中心', 'Clan Chief Center')}
      backgroundMode="clanChiefCenter"
      actions={
        <MvAppScaffoldAction
          onTap={() =>
            void screen.navigator.pushPage(() => <MineWithdrawRecordsPage accountTypeCode="FAMILY_INCOME" />)
          }
        >
          <span className={styles.records}>{pick('提现记录', 'Withdraw records')}</span>
        </MvAppScaffoldAction>
      }
      body={
        <MvPagedList
          list={clanBoundAnchorsProvider}
          header={header}
          itemBuilder={row}
          itemKey={({ userId }) => userId}
          emptyView={<EmptyView message={pick('暂无绑定主播', 'No bound anchors yet')} />}
          endText=""
        />
      }
    />
  );
}

/**
 * The page uses this and header above their definitions, which works because it renders only after
 * the whole module has been evaluated.
 */
const row = (anchor: ClanBoundAnchor) => <BoundAnchor {...anchor} />;

/**
 * A single element, made when the module loads. It can stay the same because both parts watch
 * their own state and render again by themselves, while React skips an identical element when the
 * parent renders.
 */
const header = (
  <div className={styles.header}>
    <Earnings />
    <BoundAnchorsHeading />
  </div>
);

/**
 * Both sums come from one snapshot of one balance, so the total and the withdrawable amount belong
 * to the same reading.
 */
function Earnings() {
  const screen = useScreen();
  const [balance, readBalance] = useIncomeBalance('FAMILY_INCOME');
  // This screen comes from the hook and hides the outer one, which serves the link to the details
  // and the conversion.
  const [isWithdrawing, withdraw] = useWithdrawButton((screen) => openWithdrawal(screen, 'FAMILY_INCOME'));

  const yuan = AmountFormatter.payAmountYuan;
  // Undefined until there is a snapshot. It goes to convertIncome as it is and not as 0, so that
  // an unknown balance can be told from an empty one.
  const available = balance?.snapshot?.availableAmount;
  // The total passes balanceText a formatter that takes no argument and reads totalIncome, with 0
  // where it is missing; the withdrawable amount uses yuan directly. Once the promise of
  // convertIncome is fulfilled, the balance is read again, so the card doesn't keep the old sums.
  return (
    <section className={styles.earnings}>
      <div className={styles.line}>
        {pick('我的总收益(元)', 'My Total Earnings (CNY)')}
        <MvTapSurface
          className={styles.details}
          onTap={() => void AppRouteFacade.pushMineClanChiefTransactionDetail(screen)}
        >
          {pick('查看明细', 'View Details')}
          <MvSvg icon={MvSvgIcon.rightArrow} size={12} color="#ffffff" />
        </MvTapSurface>
      </div>
      <div className={styles.total}>
        {balanceText(balance, () => yuan(balance?.snapshot?.totalIncome ?? 0))}
      </div>
      <div className={styles.caption}>{pick('可提金额(元)', 'Withdrawable (CNY)')}</div>
      <div className={styles.amount}>{balanceText(balance, yuan)}</div>
      <div className={styles.acts}>
        <MvButton
          height={40}
          style={tight}
          backgroundColor="#ffffffd9"
          foregroundColor="#333333"
          label={pick('立即提现', 'Withdraw Now')}
          loading={isWithdrawing}
          onPressed={() => void withdraw()}
        />
        <MvButton
          height={40}
          style={tight}
          gradient={mvDialogGold}
          foregroundColor="#7a3f00"
          label={pick('转化钻石', 'Convert to Diamonds')}
          onPressed={() => void convertIncome(screen, 'FAMILY_INCOME', available).then(readBalance)}
        />
      </div>
    </section>
  );
}

function BoundAnchorsHeading() {
  // The count is read from this handle. The watch on items below, whose result goes unused, is
  // what makes the heading render again when anchors arrive.
  const anchors = useHandle(clanBoundAnchorsProvider);
  // Their number comes with them.
  useWatch(clanBoundAnchorsProvider, ({ items }) => items);
  return (
    <h2 className={styles.heading}>
      {pick(`绑定的主播(${anchors.count})`, `Bound Anchors (${anchors.count})`)}
    </h2>
  );
}

/**
 * The whole row leads to the profile of userId, which is also its key in the list and so has to be
 * unique there. Without boundAt the line about the date is left out, label included.
 */
function BoundAnchor({ userId, name, avatarUrl, gender, level, levelIcon, boundAt }: ClanBoundAnchor) {
  const screen = useScreen();
  return (
    <MvTapSurface className={styles.anchor} onTap={() => void AppRouteFacade.pushUserProfile(screen, userId)}>
      <MvAvatar url={avatarUrl} size={w(44)} />
      <div className={styles.who}>
        <div className={styles.name}>
          <span>{name}</span>
          <MvGenderBadge gender={gender} />
          <MineAnchorLevelBadge level={level} imageUrl={levelIcon} />
        </div>
        {boundAt && (
          <div className={styles.since}>
            {pick('绑定于', 'Bound on ')}
            {formatAbsoluteDate(boundAt)}
          </div>
        )}
      </div>
    </MvTapSurface>
  );
}
