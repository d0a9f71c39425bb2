/*
 * Shows one ladder in full, with the experience each level needs, and lets the title switch to the
 * other one. The kind in the route decides which provider is watched. The two lists name their
 * pictures differently, so each is mapped to a common row before the same table sorts and draws
 * it.
 */
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { anchorLevelListProvider, scoreLevelListProvider } from '@/shared/badges/level-lists';
import { MineLevelRulesRoute } from '@/shared/routes/level-routes';
import { DarkPage } from '@/shared/scaffold/dark-page';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { byLevel, experienceText, levelsFailed, levelText } from '../domain/level-words';
import styles from './mine-level-rules-page.module.css';

/**
 * What the table needs of either ladder. Each field may be null: a level or an experience then
 * counts as 0, and a missing icon is replaced by the level's number.
 */
interface Row {
  readonly level: number | null;
  readonly icon: string | null;
  readonly needGrowth: number | null;
}

/** One of the two ladders, whole. */
export function MineLevelRulesPage({ params: { kind } }: PageProps<{ kind: string }>) {
  const screen = useScreen();
  // Any other kind, even an unknown one, shows the user ladder.
  const isAnchor = kind === 'anchor';
  // Replaces the page instead of pushing another, so switching back and forth piles up nothing and
  // the way back still leads out of the rules.
  const turn = () =>
    void screen.navigator.replace(MineLevelRulesRoute.at({ kind: isAnchor ? 'user' : 'anchor' }));
  // Only the shown ladder's loading view is rendered, so the other list is not asked for here
  // until the user switches. The mapping lifts the picture out under its common name and passes
  // the remaining fields on unchanged.
  return (
    <DarkPage
      title={pick('规则说明', 'Rules')}
      color="#150b2b"
      body={
        <div className={styles.page}>
          <MvTapSurface
            className={styles.title}
            aria-label={pick('切换用户或主播等级经验对照', 'Switch between user and anchor level comparison')}
            onTap={turn}
          >
            {isAnchor
              ? pick('主播等级经验对照表', 'Anchor level vs experience')
              : pick('用户等级经验对照表', 'User level vs experience')}
            <MvSvg icon={AppSvgIcon.mineGradeSwitch} size={w(20)} color="#fff" />
          </MvTapSurface>
          {isAnchor ? (
            <LoadedView provider={anchorLevelListProvider} failedMessage={levelsFailed()}>
              {(levels) => (
                <Table rows={levels.map(({ levelIcon, ...one }) => ({ ...one, icon: levelIcon }))} />
              )}
            </LoadedView>
          ) : (
            <LoadedView provider={scoreLevelListProvider} failedMessage={levelsFailed()}>
              {(levels) => <Table rows={levels.map(({ img, ...one }) => ({ ...one, icon: img }))} />}
            </LoadedView>
          )}
        </div>
      }
    />
  );
}

/**
 * Draws a fixed head and then the rows from the lowest level up: levels 3, null and 1 come out as
 * null, 1, 3, with null written as 0. Levels are the row keys, so a ladder should not hold the
 * same one twice.
 */
function Table({ rows }: { readonly rows: readonly Row[] }) {
  // An icon of blanks counts as none, and a pill with the number stands in for it. Level 0 and
  // null both get the additional style for no level, because both are falsy. The experience is
  // shortened above 100,000, so in English 123,456 reads 120k.
  return (
    <MvScrollView className={styles.scroll}>
      <div className={styles.table}>
        <div className={`${styles.row} ${styles.head}`}>
          <span>{pick('等级名称', 'Level')}</span>
          <span>{pick('等级图标', 'Icon')}</span>
          <span>{pick('所需经验', 'XP required')}</span>
        </div>
        {byLevel(rows).map(({ level, icon, needGrowth }) => (
          <div key={level} className={styles.row}>
            <span>{levelText(level)}</span>
            {icon?.trim() ? (
              <MvNetImage url={icon.trim()} width={w(40)} height={w(40)} fit="contain" />
            ) : (
              <b className={level ? styles.pill : `${styles.pill} ${styles.none}`}>{level ?? 0}</b>
            )}
            <span>{experienceText(needGrowth)}</span>
          </div>
        ))}
      </div>
    </MvScrollView>
  );
}
