/*
 * Shows an anchor's withdrawable income and the ways on from it: withdrawal, conversion to
 * diamonds, lists of past movements and room settings. The page watches the profile, the INCOME
 * balance and the verification status, and pulling down reads the last two again. The status
 * decides what a tap does: a button or tool either performs its act or opens the certification
 * center. Withdrawal runs through a hook that also tells its button when to show progress, while
 * conversion checks the balance here before its sheet opens.
 */
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { balanceText } from '@/shared/asset/own-balance';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { LiveRoomBlacklistSettingsRoute } from '@/shared/routes/live-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { mvDialogGold } from '@/uikit/feedback/dialog/mv-styled-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { anchorAuthStatusProvider } from '../../data/income-state';
import { MineAnchorConvertSheet } from '../conversion/mine-anchor-convert-sheet';
import { MineWithdrawRecordsPage } from '../records/mine-withdraw-records-page';
import { MineAnchorIncomeDetailPage } from '../transactions/mine-anchor-income-detail-page';
import { balanceUnknown, useIncomeBalance } from '../use-income-balance';
import { openWithdrawal, useWithdrawButton } from '../withdrawal/open-withdrawal';
import styles from './mine-anchor-center-page.module.css';

/**
 * The one authStatus that opens the anchor's tools; any other value counts as not verified.
 */
const VERIFIED = 1;

/** What an anchor has earned, and what they can do with it. Until it is known that somebody is one, all ways lead to the papers. */
export function MineAnchorCenterPage() {
  const screen = useScreen();
  const container = useContainer();
  const user = useWatch(currentUserProfileProvider);
  const [balance, readBalance] = useIncomeBalance('INCOME');
  // While there is no data yet the comparison is false, so a verified anchor is also treated as
  // unverified until the first answer arrives.
  const isAnchor = useWatch(anchorAuthStatusProvider, ({ data }) => data?.authStatus === VERIFIED);

  // Who has never applied to be an anchor is refused an answer.
  const refresh = () =>
    Promise.all([readBalance(), container.refresh(anchorAuthStatusProvider).catch(() => {})]);

  // Also the handler of the link under the name, which is there only while isAnchor is false.
  const getVerified = () => void AppRouteFacade.pushMineCertificationCenter(screen);
  // Picks the handler while rendering, so it matches the status the page shows. The wrapper drops
  // what act returns, so this doesn't suit an act whose promise somebody has to follow.
  const asAnchor = (act: () => unknown) => (isAnchor ? () => void act() : getVerified);
  // The status is checked inside the callback instead of through asAnchor, which would drop the
  // promise. This way what openWithdrawal returns gets back to the hook.
  const [isWithdrawing, withdraw] = useWithdrawButton(async () =>
    isAnchor ? openWithdrawal(screen, 'INCOME') : getVerified(),
  );
  // Works with the balance of the current render and doesn't ask the service again. The sheet
  // opens only when there is at least one whole yuan to convert; otherwise a message says why not.
  const convert = () => {
    const available = balance?.snapshot?.availableAmount;
    // An unknown balance is not an empty one: without this check, somebody whose balance hasn't
    // been read would be told that there is nothing to convert.
    if (available === undefined) return MvToast.show(screen, balanceUnknown(), { type: 'error' });
    // Only whole yuan count, so 1.80 opens the sheet, while 0.80 is floored to 0 and goes on to
    // the messages below.
    if (Math.floor(available) > 0)
      return MvBottomSheet.show(screen, <MineAnchorConvertSheet />, { title: pick('兑换钻石', 'Convert') });
    // Only amounts below 1 get here: 0.80 names the minimum, and 0 says that there is nothing to
    // convert.
    const message =
      available > 0
        ? pick('兑换钻石最低金额1元', 'Minimum conversion amount is 1 CNY')
        : pick('暂无可兑换金额', 'No convertible balance');
    MvToast.show(screen, message, { type: 'error' });
  };

  // A name that is missing or blank after trimming appears as a dash. The withdraw button calls
  // withdraw directly because its callback checks the status itself; conversion and the four tools
  // go through asAnchor.
  return (
    <MvAppScaffold
      title={pick('主播中心', 'Anchor Center')}
      backgroundMode="mineAnchorCenter"
      body={
        <MvPullToRefreshHost onRefresh={refresh}>
          <MvScrollView className={styles.page}>
            <div className={styles.person}>
              <MvAvatar url={user?.avatarUrl ?? ''} size={w(64)} />
              <div>
                <div className={styles.name}>{(user?.nickName ?? user?.username)?.trim() || '—'}</div>
                {!isAnchor && (
                  <MvTapSurface className={styles.verify} onTap={getVerified}>
                    {pick('去认证来开播吧', 'Get verified to start streaming')}
                    <MvSvg icon={MvSvgIcon.rightArrow} size={12} />
                  </MvTapSurface>
                )}
              </div>
            </div>
            <div className={styles.balance}>
              <div className={styles.sum}>
                <div className={styles.amount}>{balanceText(balance, AmountFormatter.payAmountYuan)}</div>
                <div className={styles.caption}>{pick('可提现金额(元)', 'Withdrawable amount (CNY)')}</div>
              </div>
              <div className={styles.acts}>
                <MvButton
                  size="small"
                  variant="gray"
                  label={pick('我要提现', 'Withdraw')}
                  loading={isWithdrawing}
                  onPressed={() => void withdraw()}
                />
                <MvButton
                  size="small"
                  gradient={mvDialogGold}
                  foregroundColor="#8a4b00"
                  label={pick('兑换钻石', 'Convert')}
                  onPressed={asAnchor(convert)}
                />
              </div>
            </div>
            <h2 className={styles.heading}>{pick('主播成长工具', 'Anchor tools')}</h2>
            <div className={styles.tools}>
              <Tool
                icon={AppSvgIcon.mineAnchorCenterExpenditureDetails}
                label={pick('收支明细', 'Income details')}
                onTap={asAnchor(() => screen.navigator.pushPage(() => <MineAnchorIncomeDetailPage />))}
              />
              <Tool
                icon={AppSvgIcon.mineAnchorCenterWithdrawalRecords}
                label={pick('提现记录', 'Withdraw records')}
                onTap={asAnchor(() =>
                  screen.navigator.pushPage(() => <MineWithdrawRecordsPage accountTypeCode="INCOME" />),
                )}
              />
              <Tool
                icon={AppSvgIcon.mineAnchorCenterHousingAnagement}
                label={pick('房管设置', 'Room manager')}
                onTap={asAnchor(() => AppRouteFacade.pushLiveRoomSupervisorSettings(screen))}
              />
              <Tool
                icon={AppSvgIcon.mineAnchorCenterBlacklist}
                label={pick('黑名单设置', 'Blacklist')}
                onTap={asAnchor(() => screen.push(LiveRoomBlacklistSettingsRoute.to({})))}
              />
            </div>
          </MvScrollView>
        </MvPullToRefreshHost>
      }
    />
  );
}

interface ToolProps {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  /**
   * Comes ready from asAnchor, so Tool knows nothing of verification.
   */
  readonly onTap: () => void;
}

function Tool({ icon, label, onTap }: ToolProps) {
  return (
    <MvTapSurface className={styles.tool} onTap={onTap}>
      <MvSvg icon={icon} size={w(30)} color="#666666" />
      {label}
    </MvTapSurface>
  );
}
