/*
 * Shows a partner's earnings, number of bound users and level, and starts converting or
 * withdrawing from there. The page watches the partner's info once and hands it down, together
 * with a formatter that knows whether the info is still loading. The earnings section starts both
 * money flows; each ends by invalidating that same info, so the new figures come back through the
 * page's watch. Showing or hiding amounts is the section's own state and touches no data.
 */
import { type ReactNode, useRef, useState } from 'react';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import type { PartnerInfoDto } from '@/core/network/api/anchor/partner-api';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { DarkPage } from '@/shared/scaffold/dark-page';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { mvDialogGold } from '@/uikit/feedback/dialog/mv-styled-dialog';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { partnerInfoProvider } from '../../data/income-state';
import { convertIncome } from '../conversion/partner-convert-sheet';
import { MineWithdrawRecordsPage } from '../records/mine-withdraw-records-page';
import { useWithdrawButton } from '../withdrawal/open-withdrawal';
import { openPartnerWithdrawal } from './open-partner-withdrawal';
import styles from './partner-center-page.module.css';

/**
 * Both buttons in the earnings section share this one object, which keeps their side padding
 * equal.
 */
const tight = { padding: '0 12px' };

/** What somebody has earned who brings others here. */
export function PartnerCenterPage() {
  // The screen is what the records page is pushed from, through its navigator.
  const screen = useScreen();
  const background = useRef<HTMLImageElement>(null);
  const { status, data: info } = useWatch(partnerInfoProvider);
  // The user's own profile stands in for name and picture as long as the partner info has none.
  const profile = useWatch(currentUserProfileProvider);
  // A name of nothing but spaces is trimmed away and ends as the dash, so the line is never blank.
  const name = (info?.nickName ?? profile?.nickName ?? profile?.username)?.trim() || '—';
  /** Nobody takes what isn't known for nothing. */
  const yuan = (amount: number | undefined) =>
    amount === undefined ? (status === 'loading' ? '…' : '—') : AmountFormatter.payAmountYuan(amount);

  // The number of bound users is a count and not money, so it's written without the yuan format.
  // While the info is missing it borrows yuan(undefined), which gives the same '…' or '—' as the
  // sums beside it.
  return (
    <DarkPage
      title={pick('合伙人中心', 'Partner Center')}
      background={
        <img ref={background} className={styles.background} src={AppLocalImageEnum.partnerBj} alt="" />
      }
      actions={
        <MvAppScaffoldAction
          onTap={() =>
            void screen.navigator.pushPage(() => <MineWithdrawRecordsPage accountTypeCode="PARTNER_WALLET" />)
          }
        >
          <span className={styles.records}>{pick('提现记录', 'Withdraw records')}</span>
        </MvAppScaffoldAction>
      }
      body={
        <MvScrollView
          className={styles.page}
          onScroll={({ currentTarget }) => {
            // Moves the image along with the content: scrolled by 30, it sits 30 pixels higher.
            // The style is written straight to the element through the ref, so scrolling doesn't
            // render the page again at every event.
            if (background.current)
              background.current.style.transform = `translateY(${-currentTarget.scrollTop}px)`;
          }}
        >
          <div className={styles.person}>
            <MvAvatar url={info?.pic ?? profile?.avatarUrl ?? ''} size={w(56)} />
            <div className={styles.who}>
              <div className={styles.name}>{name}</div>
              {info?.iconUrl?.trim() && (
                <MvNetImage url={info.iconUrl} width={w(72)} height={24} fit="contain" alignment="left" />
              )}
            </div>
          </div>
          <Earnings info={info ?? null} yuan={yuan} />
          <div className={styles.stats}>
            <Figure
              icon={AppSvgIcon.partnerRevenue}
              value={yuan(info?.totalCommission)}
              caption={pick('累计收益(元)', 'Total Earnings (CNY)')}
            />
            <Figure
              icon={AppSvgIcon.partnerGroup}
              value={info ? String(info.teamMemberCount) : yuan(undefined)}
              caption={pick('绑定人数(人)', 'Bound Users')}
            />
          </div>
          <UpgradeBanner badge={info?.badge?.trim() ?? ''} />
        </MvScrollView>
      }
    />
  );
}

/**
 * The formatter comes from the page because only the page watches the loading status; info alone
 * can't tell loading from failed.
 */
interface EarningsProps {
  /**
   * Null stands for info that hasn't arrived, and every amount read from it is then undefined.
   */
  readonly info: PartnerInfoDto | null;
  readonly yuan: (amount: number | undefined) => string;
}

/**
 * Holds the three sums and the two ways to use them. Conversion works with the amount already on
 * the page, whereas withdrawal reads its own afresh and needs nothing passed in.
 */
function Earnings({ info, yuan }: EarningsProps) {
  const screen = useScreen();
  const container = useContainer();
  // Starts as shown whenever the section is mounted; the choice isn't stored.
  const [areShown, setShown] = useState(true);
  // Hiding comes before formatting, so a hidden amount reads '****' even when it's unknown or
  // still loading.
  const shown = (amount: number | undefined) => (areShown ? yuan(amount) : '****');
  // The hook wraps the whole flow, from the first checks until the sheet has closed, and its flag
  // drives the button's loading state.
  const [isWithdrawing, withdraw] = useWithdrawButton(openPartnerWithdrawal);
  const convert = async () => {
    // An unknown amount goes on as undefined, not as 0, so that convertIncome can say that the
    // balance is unknown instead of claiming that there is none.
    await convertIncome(screen, 'PARTNER_WALLET', info?.pendingAmount);
    // Follows every outcome, even a mere toast, so a balance that couldn't be read is also tried
    // again.
    container.invalidate(partnerInfoProvider);
  };
  return (
    <section className={styles.earnings}>
      <div className={styles.line}>
        <MvTapSurface className={styles.heading} onTap={() => setShown(!areShown)}>
          {pick('我的收益(元)', 'My Earnings (CNY)')}
          <MvSvg
            icon={areShown ? AppSvgIcon.iconOpenEye : AppSvgIcon.iconCloseEye}
            size={16}
            color="#ffffff"
          />
        </MvTapSurface>
        <MvTapSurface
          className={styles.heading}
          onTap={() => void AppRouteFacade.pushMinePartnerTransactionDetail(screen)}
        >
          {pick('查看明细', 'View Details')}
          <MvSvg icon={MvSvgIcon.rightArrow} size={12} color="#ffffff" />
        </MvTapSurface>
      </div>
      <div className={styles.commission}>{shown(info?.commission)}</div>
      <div className={styles.parts}>
        <Part caption={pick('可提现金额(元)', 'Withdrawable (CNY)')}>{shown(info?.pendingAmount)}</Part>
        <MvTapSurface onTap={() => explainFrozen(screen)}>
          <Part
            caption={
              <>
                {pick('冻结金额(元)', 'Frozen (CNY)')}{' '}
                <MvSvg icon={AppSvgIcon.hintHelp} size={14} color="#ffffff" />
              </>
            }
          >
            {shown(info?.frozenAmount)}
          </Part>
        </MvTapSurface>
      </div>
      <div className={styles.acts}>
        <MvButton
          height={40}
          style={tight}
          backgroundColor="#ffffff33"
          foregroundColor="#ffffff"
          label={pick('转化钻石', 'Convert to Diamonds')}
          onPressed={() => void convert()}
        />
        <MvButton
          height={40}
          style={tight}
          gradient={mvDialogGold}
          foregroundColor="#7a3f00"
          label={pick('立即提现', 'Withdraw Now')}
          loading={isWithdrawing}
          onPressed={() => void withdraw()}
        />
      </div>
    </section>
  );
}

/**
 * The caption is a node and not a string because the frozen amount puts a help icon next to its
 * words.
 */
function Part({ caption, children }: { caption: ReactNode; children: ReactNode }) {
  return (
    <div>
      <div className={styles.caption}>{caption}</div>
      <div className={styles.part}>{children}</div>
    </div>
  );
}

/**
 * The value arrives as finished text, which lets a sum and a plain count share one layout.
 */
interface FigureProps {
  readonly icon: MvSvgIconSource;
  readonly value: string;
  readonly caption: string;
}

function Figure({ icon, value, caption }: FigureProps) {
  return (
    <div className={styles.figure}>
      <MvSvg icon={icon} size={28} color="#f8cf97" />
      <div className={styles.who}>
        <div className={styles.value}>{value}</div>
        <div className={styles.caption}>{caption}</div>
      </div>
    </div>
  );
}

/**
 * Tapping only tells the partner whom to turn to; no request is sent and nothing changes on the
 * page. Without a badge the image is left out and the words stay.
 */
function UpgradeBanner({ badge }: { badge: string }) {
  const screen = useScreen();
  return (
    <MvTapSurface
      className={styles.upgrade}
      onTap={() =>
        void MvDialog.show(screen, pick('温馨提示', 'Warm Reminder'), {
          variant: 'hint',
          message: pick('请联系对应的业务经理办理升级', 'Please contact your account manager to upgrade'),
        })
      }
    >
      {badge && <MvNetImage url={badge} width={40} height={40} fit="contain" />}
      <div className={styles.who}>
        <div className={styles.name}>{pick('申请升级', 'Apply for Upgrade')}</div>
        <div className={styles.caption}>{pick('提升等级享更多权益', 'Upgrade for more benefits')}</div>
      </div>
      <MvSvg icon={MvSvgIcon.rightArrow} size={16} color="#ffffff" />
    </MvTapSurface>
  );
}

/**
 * The sums in the message are a fixed example and not the partner's own. They hang together: 1,000
 * is 10% of 10,000 recharged, 70% of it gives 700 to withdraw, and 300 stays frozen. Whoever
 * changes one number must change the others, in both languages.
 */
function explainFrozen(screen: ReturnType<typeof useScreen>): void {
  void MvDialog.show(screen, pick('冻结金额', 'Frozen Amount'), {
    variant: 'hint',
    message: pick(
      '总提成1,000元为您绑定粉丝充值总额的10%。其中700元(70%)为可提金额，可一次性全部提现。剩余300元为冻结金额，需升级后方可提取。',
      "The total commission of 1,000 CNY is 10% of your bound fans' total recharge. Of this, 700 CNY (70%) is withdrawable and can be withdrawn at once. The remaining 300 CNY is frozen and can only be withdrawn after upgrading.",
    ),
    confirmText: pick('我知道了', 'Got it'),
  });
}
