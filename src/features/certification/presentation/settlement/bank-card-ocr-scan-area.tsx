/*
 * Draws a tappable frame holding either the chosen photo or a drawing of a card. It keeps no photo
 * itself: the parent passes one in and decides in `onTap` how to get another.
 */
import { pick } from '@/core/l10n/pick';
import type { LocalFile } from '@/shared/files/local-file';
import { useFileAddress } from '@/shared/files/use-file-address';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvCornerLinePainter } from '@/uikit/paint/mv-corner-line-painter';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './bank-card-ocr-scan-area.module.css';

/** A card in a viewfinder. A line looks for one until there is a photo. */
export function BankCardOcrScanArea({ photo, onTap }: { photo: LocalFile | null; onTap: () => void }) {
  // The picture depends on this address, but the moving band depends on `photo`. The band
  // therefore goes as soon as a photo is chosen, even in a render that has no address yet.
  const address = useFileAddress(photo);
  return (
    <MvTapSurface
      className={styles.area}
      aria-label={pick('拍摄或上传银行卡', 'Take or upload a photo of your bank card')}
      onTap={onTap}
    >
      <div className={styles.corners}>
        <MvCornerLinePainter color="#ff50db" strokeWidth={2} lineLength={14} radius={4} />
      </div>
      <div className={styles.card}>
        {address ? (
          <img src={address} alt="" />
        ) : (
          <MvSvg icon={AppSvgIcon.mineCertificationOcr} size="100%" />
        )}
      </div>
      {!photo && (
        <div className={styles.band}>
          <div className={styles.line} />
        </div>
      )}
    </MvTapSurface>
  );
}
