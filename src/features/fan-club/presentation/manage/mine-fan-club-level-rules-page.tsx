/*
 * Lists the growth that each club level needs, with a sample tag in the level's colour. The levels
 * come from one provider without an anchor id, so the page is the same for whichever club it was
 * opened from. They are sorted here before the table gets them, because the table takes its
 * heading from the first and last entry. An empty answer gets its own view with a retry, apart
 * from the failure message, and the help button opens a short explanation.
 */
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import type { FanClubClubLevelItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { fanClubClubLevelsProvider } from '@/shared/fan-club/fan-club-management';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '@/shared/fan-club/live-fan-club-tag';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './mine-fan-club-level-rules-page.module.css';

/** What every club has to reach for its levels. */
export function MineFanClubLevelRulesPage() {
  const screen = useScreen();
  // Needed for the retry on an empty answer: that counts as a successful reading, so the provider
  // has to be invalidated before the levels are asked for again.
  const container = useContainer();
  return (
    <MvAppScaffold
      title={pick('真爱团等级说明', 'Fan Club Levels')}
      backgroundMode="pureGray"
      actions={
        <MvAppScaffoldAction
          aria-label={pick('等级说明', 'About Levels')}
          onTap={() =>
            void MvDialog.show(screen, pick('等级说明', 'About Levels'), {
              message: about(),
              confirmText: pick('我知道了', 'Got it'),
              variant: 'hint',
            })
          }
        >
          <MvSvg icon={AppSvgIcon.hintHelp} size={w(20)} color="#757575" />
        </MvAppScaffoldAction>
      }
      body={
        <LoadedView
          provider={fanClubClubLevelsProvider}
          failedMessage={pick('等级说明加载失败，请稍后重试', 'Failed to load the levels. Please try again.')}
        >
          {(levels) =>
            levels.length > 0 ? (
              <Levels levels={levels.toSorted((a, b) => (a.levelNo ?? 0) - (b.levelNo ?? 0))} />
            ) : (
              <MvStateView
                state="empty"
                message={pick('暂无内容', 'No content yet')}
                actionLabel={pick('重试', 'Retry')}
                onAction={() => container.invalidate(fanClubClubLevelsProvider)}
              />
            )
          }
        </LoadedView>
      }
    />
  );
}

/**
 * Expects the levels in ascending order. The caller sorts with toSorted, which returns a new array
 * and leaves the one held by the provider untouched; a missing levelNo sorts as 0.
 */
function Levels({ levels }: { readonly levels: readonly FanClubClubLevelItemDto[] }) {
  // Levels that arrive as 3, 1, 2 are here as 1, 2, 3, which gives the heading "Levels 1–3". The
  // fallbacks to 0 cover a missing number and an empty array.
  const [lowest, highest] = [levels[0]?.levelNo ?? 0, levels.at(-1)?.levelNo ?? 0];
  // The growth values are grouped the en-US way in both languages, so 12000 reads 12,000 whatever
  // the locale of the device.
  return (
    <MvScrollView className={styles.levels}>
      <h2>{pick(`等级明细(${lowest}~${highest}级)`, `Levels ${lowest}–${highest}`)}</h2>
      <div className={styles.table}>
        {levels.map(({ levelNo, themeColor, needGrowthValue }) => (
          <div key={levelNo} className={styles.row}>
            <span>{pick(`${levelNo ?? 0}级`, `Lv.${levelNo ?? 0}`)}</span>
            <LiveFanClubTag
              levelText={String(levelNo ?? 0)}
              clubName={pick('真爱团', 'Fan Club')}
              color={HexColorParser.parse(themeColor, DEFAULT_FAN_CLUB_TAG_COLOR)}
            />
            <span>{(needGrowthValue ?? 0).toLocaleString('en-US')}</span>
          </div>
        ))}
      </div>
    </MvScrollView>
  );
}

/**
 * A function and not a constant, so that the language is picked when the dialog opens and not once
 * when the module loads.
 */
const about = () =>
  pick(
    '·真爱团等级通过赠送礼物、互动等行为提升亲密度\n·累计亲密度达到对应数值自动升级\n·等级越高，可解锁的专属特权和礼物越多',
    '·Increase intimacy by gifting and interacting in the fan club\n·Levels upgrade automatically when intimacy reaches the threshold\n·Higher levels unlock more exclusive perks and gifts',
  );
