/*
 * Builds three groups of tiles between a settings button and an account switch. A tile gets a
 * picture, a title and an Open function, and calls that function with the panel's own screen when
 * it is tapped. Entries wrapped in forMembers pass through openSignedIn first, the others push
 * their route at once. Two entries appear only with the rights that mineUserRightsProvider
 * reports.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { mineUserRightsProvider } from '@/shared/account/mine-user-rights';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTile } from '@/uikit/data-display/tile/mv-tile';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { h, r, w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-sidebar-panel.module.css';
import { openSignedIn } from './open-signed-in';

/**
 * The shape that the pushes of AppRouteFacade share, so that they can be handed over uncalled. One
 * that is given by name is called without the facade as its `this` and must not rely on it. The
 * result is unknown because no value is used: a tile drops it, openSignedIn only awaits it.
 */
type Open = (screen: ScreenContext) => unknown;

/**
 * In design units, which w() converts. The account switch at the bottom uses the same size as the
 * icons of the tiles.
 */
const ICON = 20;
const icon = (source: string) => <MvSvg icon={source} size={w(ICON)} color={mvColor.textPrimary} />;
/**
 * Turns an Open into another of the same shape, so entry needs no second way to open things.
 * Nothing runs while the panel renders: the tap calls openSignedIn(screen, open), and that runs
 * `open` only if the screen is still shown and ensureCommunityLogin has agreed.
 */
const forMembers =
  (open: Open): Open =>
  (screen) =>
    openSignedIn(screen, open);

/** Everything that is the user's, beside the tab "我的". What it opens covers it. */
export function MineSidebarPanel() {
  const screen = useScreen();
  // Watched, not read once: the rights can change while the panel is open, for instance after a
  // sign-in, and the two entries must follow.
  const { isFamilyLeader, isPartner } = useWatch(mineUserRightsProvider);
  // The title is also the key, because group passes its entries on as an array. Within one group
  // the titles must therefore differ, in either language; the same title in two groups does no
  // harm.
  const entry = (picture: ReactNode, title: string, open: Open) => (
    <MvTile
      key={title}
      title={title}
      leading={picture}
      gap={w(12)}
      padding={`0 ${w(16)}`}
      minHeight={h(48)}
      trailing={<MvSvg icon={MvSvgIcon.rightArrow} size={w(14)} color="#b8b8b8" />}
      onTap={() => void open(screen)}
    />
  );
  // Conditional entries may be passed as they are. Without the right, `isPartner && entry(...)` is
  // false, for which React draws nothing.
  const group = (...entries: ReactNode[]) => (
    <MvTileGroup borderRadius={r(12)} backgroundColor="rgb(255 255 255 / 0.78)">
      {entries}
    </MvTileGroup>
  );
  // The background is set inline because its address comes from AppLocalImageEnum and not from the
  // stylesheet. The settings button and the account switch stand outside MvScrollView, so they
  // stay in place while the groups scroll.
  return (
    <div className={styles.panel} style={{ backgroundImage: `url("${AppLocalImageEnum.mineSidebarBg}")` }}>
      <div className={styles.top}>
        <MvTapSurface
          className={styles.settings}
          aria-label={pick('设置', 'Settings')}
          onTap={() => void AppRouteFacade.pushMineSettings(screen)}
        >
          <MvSvg icon={MvSvgIcon.setup} size={w(18)} color={mvColor.textPrimary} />
        </MvTapSurface>
      </div>
      <MvScrollView className={styles.groups}>
        {group(
          entry(
            icon(AppSvgIcon.myWallet),
            pick('我的钱包', 'My Wallet'),
            forMembers(AppRouteFacade.pushMineWallet),
          ),
          entry(
            icon(AppSvgIcon.mineSettingPremium),
            pick('靓号商城', 'Premium ID'),
            AppRouteFacade.pushMinePrettyNumberStore,
          ),
          entry(
            <img className={styles.club} src={AppLocalImageEnum.mineSettingFan} alt="" />,
            pick('真爱团', 'My Fan Clubs'),
            forMembers(AppRouteFacade.pushMineFanClubList),
          ),
        )}
        {group(
          entry(icon(AppSvgIcon.mineSettingGrade), pick('等级中心', 'Level Center'), (from) =>
            AppRouteFacade.pushMineLevelCenter(from),
          ),
          entry(
            icon(AppSvgIcon.mineSettingAnchor),
            pick('主播中心', 'Anchor Center'),
            AppRouteFacade.pushMineAnchorCenter,
          ),
          isFamilyLeader &&
            entry(
              icon(AppSvgIcon.clanChiefIcon),
              pick('族长中心', 'Clan Chief Center'),
              AppRouteFacade.pushMineClanChiefCenter,
            ),
          entry(
            icon(AppSvgIcon.mineSettingCertification),
            pick('认证中心', 'Verification Center'),
            forMembers(AppRouteFacade.pushMineCertificationCenter),
          ),
          isPartner &&
            entry(
              icon(AppSvgIcon.partnerIcon),
              pick('合伙人中心', 'Partner Center'),
              AppRouteFacade.pushMinePartnerCenter,
            ),
        )}
        {group(
          entry(
            icon(AppSvgIcon.mineSettingAnchorCustomerService),
            pick('联系客服', 'Contact Support'),
            AppRouteFacade.pushCustomerService,
          ),
          entry(
            icon(AppSvgIcon.mineSettingHistory),
            pick('浏览历史', 'Browse History'),
            AppRouteFacade.pushMallFootprints,
          ),
          entry(
            icon(AppSvgIcon.mineSettingCollect),
            pick('我的收藏', 'My favorites'),
            AppRouteFacade.pushMallProductCollection,
          ),
        )}
      </MvScrollView>
      <MvTapSurface
        className={styles.switch}
        onTap={() => void AppRouteFacade.pushMineAccountSwitching(screen)}
      >
        <MvSvg icon={AppSvgIcon.mineSwitch} size={w(ICON)} color={mvColor.textPrimary} />
        {pick('切换账号', 'Switch Account')}
      </MvTapSurface>
    </div>
  );
}
