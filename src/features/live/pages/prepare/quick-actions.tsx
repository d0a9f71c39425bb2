/*
 * Draws the row of small buttons above the start button. Settings are there in both modes, while
 * flipping the camera, beauty and quality show for the phone's own camera alone. Most of them open
 * a sheet over the page; the flip goes straight to the engine session.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import type { MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { showLiveBeforeSettingsDialog } from '../anchor-sheets/anchor-settings-sheet';
import { openBeautySheet } from '../anchor-sheets/beauty-sheet';
import { chooseVideoQuality, qualityKept } from '../anchor-sheets/video-quality-sheet';
import styles from './quick-actions.module.css';

/** What the anchor reaches with one tap before going live. An encoder has its own camera. */
export function QuickActions({ isObs }: { readonly isObs: boolean }) {
  const screen = useScreen();
  const container = useContainer();
  // Waits for the quality sheet before saying anything. A falsy result brings a toast that the
  // quality was kept; a truthy one is left without a message here.
  const changeQuality = async () => {
    const isDone = await chooseVideoQuality(screen);
    // The page may have gone while the sheet was open, and a toast needs a screen that is still
    // shown.
    if (!isDone && screen.isShown) MvToast.show(screen, qualityKept());
  };
  // The handlers drop their promises with void, so a tap doesn't wait and no result comes back to
  // the row.
  return (
    <div className={styles.actions}>
      <MiniAction
        icon={AppSvgIcon.liveSetup}
        label={pick('设置', 'Settings')}
        onTap={() => void showLiveBeforeSettingsDialog(screen)}
      />
      {!isObs && (
        <>
          <MiniAction
            icon={AppSvgIcon.flip}
            label={pick('翻转', 'Shoot')}
            onTap={() => void container.handle(liveEngineSessionProvider).switchCamera()}
          />
          <MiniAction
            icon={AppSvgIcon.beautyFilter}
            label={pick('美颜', 'Beauty')}
            onTap={() => void openBeautySheet(screen)}
          />
          <MiniAction
            icon={AppSvgIcon.icHd}
            label={pick('清晰度', 'Quality')}
            onTap={() => void changeQuality()}
          />
        </>
      )}
    </div>
  );
}

/**
 * The label is visible text below the icon, so it also names the button for screen readers.
 */
interface MiniActionProps {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  readonly onTap: () => void;
}

/**
 * Has no disabled state of its own. The scene locks the whole row from outside by making its
 * wrapper inert.
 */
function MiniAction({ icon, label, onTap }: MiniActionProps) {
  return (
    <MvTapSurface className={styles.action} onTap={onTap}>
      <MvSvg icon={icon} size={w(26)} color="#fff" />
      <span>{label}</span>
    </MvTapSurface>
  );
}
