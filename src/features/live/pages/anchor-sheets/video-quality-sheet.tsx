/*
 * Lets the anchor pick a picture quality from a bottom sheet and passes the pick to the shared
 * quality handle. Each row closes the sheet with its mode and the cancel row closes it with no
 * value; chooseVideoQuality waits for that result and only then calls selectMode. The sheet itself
 * changes nothing: it watches the same provider to mark the present mode and name the present
 * profile.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import type { LiveAnchorVideoProfile } from '@/shared/media/live/live-anchor-video-profile';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { LiveAnchorQualityMode } from '../../media/domain/live-anchor-quality-state';
import { liveAnchorVideoQualityProvider } from '../../media/presentation/anchor/live-anchor-video-quality';
import styles from './video-quality-sheet.module.css';

/** Those that are chosen; the smaller ones are for weak lines alone. */
const offered = ['blueLight', 'ultraHd', 'hd', 'sd'] as const;

/**
 * The cast widens the tuple to plain strings, because includes on the narrow type would not accept
 * a profile outside the four. 'sd' gives false here, and a profile missing from the list gives
 * true.
 */
const isSmall = (profile: LiveAnchorVideoProfile) => !(offered as readonly string[]).includes(profile);

/**
 * Every profile outside the four cases shares the last label, so a newly added one reads as Smooth
 * until it gets a case of its own.
 */
export function liveAnchorVideoProfileLabel(profile: LiveAnchorVideoProfile): string {
  switch (profile) {
    case 'blueLight':
      return pick('蓝光', 'Blue-ray');
    case 'ultraHd':
      return pick('超清', 'Ultra HD');
    case 'hd':
      return pick('高清', 'HD');
    case 'sd':
      return pick('标清', 'SD');
    default:
      return pick('流畅', 'Smooth');
  }
}

/**
 * A function and not a constant, so that pick chooses the wording when the message is needed, not
 * once at module load.
 */
export const qualityKept = () =>
  pick(
    '清晰度切换失败，已保留原设置，请重试',
    'Could not switch video quality. Previous settings kept. Try again',
  );

/** Lets the anchor choose. Answers false when it came to nothing, which a broadcast's own notice says by itself. */
export async function chooseVideoQuality(screen: ScreenContext): Promise<boolean> {
  const mode = await showLiveVideoQualitySheet(screen);
  // Cancelling answers true, since there is no failure to report. The screen is checked after the
  // wait because it may have gone while the sheet was open; the pick is then dropped.
  if (!mode || !screen.isShown) return true;
  const quality = screen.container.handle(liveAnchorVideoQualityProvider);
  await quality.selectMode(mode);
  // Success is read back from the state after the wait: if 'hd' was picked and the mode is still
  // 'automatic', the answer is false.
  return quality.state.mode === mode;
}

export function showLiveVideoQualitySheet(screen: ScreenContext): Promise<LiveAnchorQualityMode | undefined> {
  return openSheet(screen, { label: pick('清晰度', 'Quality'), children: <Qualities /> });
}

function Qualities() {
  const sheet = useScreen();
  // Watched, not read once, so the names in an open sheet follow a profile that changes under
  // automatic mode.
  const { mode, profile } = useWatch(liveAnchorVideoQualityProvider);
  const now = liveAnchorVideoProfileLabel(profile);
  return (
    <div className={styles.sheet}>
      {mode !== 'automatic' && isSmall(profile) && (
        <p className={styles.now}>{pick(`当前：${now}（弱网优化）`, `Current: ${now} (weak network)`)}</p>
      )}
      <div role="radiogroup">
        <Quality
          title={pick(`自动 · 当前${now}`, `Auto · Currently ${now}`)}
          subtitle={pick(
            '默认超清，随网络调整，优先保持流畅',
            'Starts at Ultra HD and adapts to your network for smoother streaming',
          )}
          isSelected={mode === 'automatic'}
          onTap={() => sheet.close('automatic')}
        />
        {offered.map((level) => (
          <Quality
            key={level}
            title={liveAnchorVideoProfileLabel(level)}
            isSelected={mode === level}
            onTap={() => sheet.close(level)}
          />
        ))}
      </div>
      <MvTapSurface className={styles.cancel} onTap={() => sheet.close()}>
        {pick('取消', 'Cancel')}
      </MvTapSurface>
    </div>
  );
}

interface QualityProps {
  readonly title: string;
  /**
   * Left out for the fixed levels, which then get no second line.
   */
  readonly subtitle?: string;
  readonly isSelected: boolean;
  readonly onTap: () => void;
}

function Quality({ title, subtitle, isSelected, onTap }: QualityProps) {
  return (
    <MvTapSurface role="radio" aria-checked={isSelected} className={styles.quality} onTap={onTap}>
      <span className={styles.title}>{title}</span>
      {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
    </MvTapSurface>
  );
}
