import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { liveWarningMessageDictProvider } from '../../../room/data/live-warning-texts';
import styles from './live-content-disclaimer-badge.module.css';
import { showLiveContentDisclaimerDialog } from './show-live-content-disclaimer-dialog';

/** Reminds viewers that what they see is staged, and tells more. */
export function LiveContentDisclaimerBadge() {
  const screen = useScreen();
  // The words are there by the time that somebody asks for them.
  useWatch(liveWarningMessageDictProvider, () => null);
  return (
    <MvTapSurface className={styles.badge} onTap={() => void showLiveContentDisclaimerDialog(screen)}>
      <span>{pick('直播均属剧情演绎', 'Livestreams are scripted dramas')}</span>
      <span className={styles.more}>
        {pick('请理性观看', 'Watch rationally')}
        <MvSvg icon={MvSvgIcon.rightArrow} size={w(12)} color="#fff" />
      </span>
    </MvTapSurface>
  );
}
