/*
 * Shows the user's two standings side by side in tabs, one as a user and one as an anchor. On
 * opening, readings made earlier are marked as out of date, and the tabs then watch the providers
 * and draw what arrives. Each tab turns its reading into a band progress for the shared summary
 * and adds what belongs to its ladder: privileges for the user, a table of levels for the anchor.
 * The link to the rules follows the tab in front.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { resolveBandProgress } from '@/shared/badges/resolve-band-progress';
import { MineLevelRulesRoute } from '@/shared/routes/level-routes';
import { DarkPage } from '@/shared/scaffold/dark-page';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  anchorLevelInfoProvider,
  anchorLevelShortListProvider,
  scoreLevelInfoProvider,
} from '../data/level-info';
import { levelsFailed } from '../domain/level-words';
import { AnchorLevelExperience } from './anchor-level-experience';
import { GradeProgressSummary } from './grade-progress-summary';
import styles from './mine-level-center-page.module.css';
import { UserPrivileges } from './user-privileges';

/**
 * The position of the anchor tab in the list below; reordering the tabs means changing this as
 * well.
 */
const ANCHOR = 1;

/** Where the user stands as a user and as an anchor, and what the next levels bring. */
export function MineLevelCenterPage({ params: { tab } }: PageProps<{ tab?: string }>) {
  const screen = useScreen();
  const container = useContainer();
  // Blanks and case don't matter, so " Anchor " opens the anchor tab. Everything else, a missing
  // value included, opens the user tab.
  const tabs = usePagerController(tab?.trim().toLowerCase() === 'anchor' ? ANCHOR : 0);
  // What is known stays in sight while it is read anew.
  useEffect(() => {
    // Only readings that already exist are invalidated; the others are fetched anyway once a tab
    // watches them. The container is the sole dependency, so this does not run again on later
    // renders or tab changes.
    for (const reading of [scoreLevelInfoProvider, anchorLevelInfoProvider, anchorLevelShortListProvider])
      if (container.exists(reading)) container.invalidate(reading);
  }, [container]);
  const invitation = pick('登录后查看你的等级', 'Sign in to see your level');
  // The index is read at the tap, so the rules open for the ladder the user is looking at.
  const openRules = () =>
    void screen.navigator.push(MineLevelRulesRoute.at({ kind: tabs.index === ANCHOR ? 'anchor' : 'user' }));
  // Each tab has its own wrapper for signed-in users, which leaves the tab bar, the rules and the
  // way back outside of it. The page hides the app bar and therefore brings its own back button.
  return (
    <DarkPage
      showAppBar={false}
      color="#1b1033"
      body={
        <div className={styles.page}>
          <img className={styles.ground} src={AppLocalImageEnum.mineGradeBj} alt="" />
          <MvTabPages
            controller={tabs}
            headerClassName={styles.header}
            type="bar"
            indicatorColor="#fff"
            alignment="center"
            isScrollable
            labelColor="#fff"
            unselectedLabelColor="#ffffff99"
            tabs={[
              {
                label: pick('用户等级', 'User Level'),
                page: (
                  <ForSignedIn invitation={invitation}>
                    <MineLevelCenterUserTab />
                  </ForSignedIn>
                ),
              },
              {
                label: pick('主播等级', 'Anchor Level'),
                page: (
                  <ForSignedIn invitation={invitation}>
                    <MineLevelCenterAnchorTab />
                  </ForSignedIn>
                ),
              },
            ]}
            trailing={
              <MvTapSurface className={styles.rules} onTap={openRules}>
                {pick('规则', 'Rules')}
              </MvTapSurface>
            }
          />
          <div className={styles.back}>
            <MvBackButton color="#fff" onPressed={() => screen.close()} />
          </div>
        </div>
      }
    />
  );
}

/**
 * Takes the whole reading as it is for the band progress, since its shape already fits.
 */
function MineLevelCenterUserTab() {
  return (
    <LoadedView provider={scoreLevelInfoProvider} failedMessage={levelsFailed()}>
      {(level) => {
        // Worked out once and used twice, so the summary and the privileges can't disagree on the
        // level.
        const progress = resolveBandProgress(level);
        return (
          <MvScrollView className={styles.tab}>
            <GradeProgressSummary
              look="user"
              progress={progress}
              total={level.totalGrowth ?? 0}
              picture={AppLocalImageEnum.mineGradeUser}
              icon={AppSvgIcon.mineGradeUp}
            />
            <h2 className={styles.heading}>{pick('升级解锁新特权', 'Unlock privileges by leveling up')}</h2>
            <UserPrivileges level={progress.level} />
          </MvScrollView>
        );
      }}
    </LoadedView>
  );
}

/**
 * The anchor's reading has other field names, so it is rebuilt into the shape the band progress
 * expects, with its level details under the user's name for them. Missing numbers become 0, which
 * also covers someone who is no anchor and has an empty record. The table loads by itself: its
 * failure leaves the summary standing, but it appears only after the summary's reading has come.
 * It also scrolls by itself, so there is no scroll view around the tab.
 */
function MineLevelCenterAnchorTab() {
  return (
    <LoadedView provider={anchorLevelInfoProvider} failedMessage={levelsFailed()}>
      {(level) => (
        <div className={styles.anchor}>
          <GradeProgressSummary
            look="anchor"
            progress={resolveBandProgress({
              currentLevel: level.currentLevel ?? 0,
              currentGrowth: null,
              totalGrowth: level.totalGrowth ?? 0,
              userLevelDetailDto: level.anchorLevelRes,
            })}
            total={level.totalGrowth ?? 0}
            picture={AppLocalImageEnum.mineGradeAnchor}
            icon={AppSvgIcon.mineAnchorUp}
          />
          <AnchorLevelExperience />
        </div>
      )}
    </LoadedView>
  );
}
