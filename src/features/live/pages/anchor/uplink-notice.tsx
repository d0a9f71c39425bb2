/*
 * Shows a notice bar about the anchor's upload quality, and nothing while the state holds no
 * notice. The kind of notice sets the bar's look and its message, and a network notice may also
 * offer a change of profile. Accepting and dismissing both go to the controller, and the bar
 * changes or goes only when the watched state does.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvNoticeBar } from '@/uikit/feedback/notice-bar/mv-notice-bar';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { LiveAnchorQualityState } from '../../media/domain/live-anchor-quality-state';
import { liveAnchorVideoQualityProvider } from '../../media/presentation/anchor/live-anchor-video-quality';
import { liveAnchorVideoProfileLabel as nameOf, qualityKept } from '../anchor-sheets/video-quality-sheet';
import styles from './uplink-notice.module.css';

/** How the anchor's line carries the picture, when there is something to say of it. */
export function LiveAnchorQualityNotice() {
  const quality = useWatch(liveAnchorVideoQualityProvider);
  const controller = useContainer().handle(liveAnchorVideoQualityProvider);
  const { notice, recommendation, applying } = quality;
  if (!notice) return null;

  const message = messageOf(quality);
  // The button needs a network notice, a recommendation and no change under way, so a second tap
  // cannot ask again meanwhile. With 'hd' recommended it reads 'Switch to HD'; once applying is
  // set the button goes, though the message still names HD.
  const offered = notice === 'network' && !applying ? recommendation : null;
  const label = offered && pick(`切换${nameOf(offered)}`, `Switch to ${nameOf(offered)}`);
  // The check narrows the type for acceptRecommendation; without an offer there is no button to
  // call this.
  const accept = () => void (offered && controller.acceptRecommendation(offered));
  return (
    <div className={styles.notice} data-mv-theme="dark">
      <MvNoticeBar
        variant={notice === 'network' || notice === 'failed' ? 'warning' : 'info'}
        leading={notice === 'network' ? <CongestedLine /> : undefined}
        onClose={() => controller.dismissNotice()}
        content={
          <div className={styles.content}>
            <span>{message}</span>
            {label && (
              <MvTapSurface className={styles.action} onTap={accept}>
                {label}
              </MvTapSurface>
            )}
          </div>
        }
      />
    </div>
  );
}

function messageOf({ notice, profile, recommendation }: LiveAnchorQualityState): string {
  // The reduced, restored and switched messages name this profile as the result, so the state must
  // already hold the new profile when it sets one of those notices.
  const now = nameOf(profile);
  switch (notice) {
    case 'network':
      // A network notice without a recommendation has no lower step to suggest, so it asks for a
      // look at the connection instead.
      return recommendation
        ? pick(
            `上行网络不佳，建议切换${nameOf(recommendation)}`,
            `Poor upload connection. Try ${nameOf(recommendation)}`,
          )
        : pick(
            '上行网络仍不稳定，请检查网络连接',
            'Upload connection is still unstable. Please check your network',
          );
    case 'reduced':
      return pick(`网络不佳，自动调整为${now}`, `Poor connection. Automatically adjusted to ${now}`);
    case 'restored':
      return pick(`网络已稳定，自动恢复${now}`, `Connection stable. Automatically restored to ${now}`);
    case 'switched':
      return pick(`清晰度已切换至${now}`, `Video quality switched to ${now}`);
    // 'failed' ends here, and so would a new kind of notice without a case. No notice at all does
    // not get this far, because the component returns first.
    default:
      return qualityKept();
  }
}

/** The upper part of a signal, crossed out. */
function CongestedLine() {
  // The strokes use currentColor and so take the colour of the text around them.
  return (
    <svg
      viewBox="0 0 20 20"
      width="20"
      height="20"
      role="img"
      aria-label={pick('上行网络拥塞', 'Upload network congestion')}
      fill="none"
      stroke="currentColor"
      strokeWidth="1.8"
      strokeLinecap="round"
    >
      <path d="M4.34 12.89a7 7 0 0 1 11.32 0M-.52 9.36a13 13 0 0 1 21.04 0M3 3l14 14" />
      <circle cx="10" cy="17" r="1" />
    </svg>
  );
}
