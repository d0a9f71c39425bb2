/*
 * Shows the talent video in one of three ways: the call to upload, a running upload, or the name
 * of the stored file. Progress is looked at first, so a new upload hides the former name and
 * blocks taps until it ends.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './upload-video-card.module.css';
import type { TalentVideo } from './use-talent-video';

export interface UploadVideoCardProps {
  /**
   * Null until an upload has succeeded.
   */
  readonly video: TalentVideo | null;
  /** Of one that is on its way. */
  readonly progress: number | null;
  readonly onTap: () => void;
}

/** The film that goes with an application, or the way to it. */
export function UploadVideoCard({ video, progress, onTap }: UploadVideoCardProps) {
  // Progress is compared with null, since 0 is a running upload too. A value of 0.256 reads 26%
  // and stretches the bar to 0.256 of its width.
  return (
    <MvTapSurface className={styles.card} disabled={progress !== null} onTap={onTap}>
      {progress !== null ? (
        <>
          <MvLoadingIndicator size={16} />
          <span>
            {pick('上传中...', 'Uploading...')} {Math.round(progress * 100)}%
          </span>
          <span className={styles.bar} style={{ scale: `${progress} 1` }} />
        </>
      ) : (
        <>
          <MvSvg
            icon={video ? AppSvgIcon.mineCertificationSelected : AppSvgIcon.mineCertificationFileUpload}
            size={w(18)}
          />
          <span className={styles.name}>
            {video?.name ?? pick('点击上传才艺视频', 'Upload talent video')}
          </span>
        </>
      )}
    </MvTapSurface>
  );
}
