import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import type { Length } from '@/uikit/foundation/length';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './remove-picture-mark.module.css';

export interface RemovePictureMarkProps {
  readonly onRemove: () => void;
  /** How far it stands from the picture's edges, and how large it is. */
  readonly inset?: Length;
  readonly size?: Length;
  /** Another drawing in place of the round one. */
  readonly children?: ReactNode;
  readonly className?: string | undefined;
}

/** Takes a picture out of a form again. It stands in the upper right corner of the box that it is in. */
export function RemovePictureMark({
  onRemove,
  inset = w(8),
  size = w(20),
  children,
  className = '',
}: RemovePictureMarkProps) {
  return (
    <MvTapSurface
      className={`${styles.target} ${className}`}
      style={{ padding: inset }}
      aria-label={pick('移除图片', 'Remove picture')}
      onTap={onRemove}
    >
      {children ?? (
        <span className={styles.mark}>
          <MvSvg icon={AppSvgIcon.closeBj} size={size} color="#595959" />
        </span>
      )}
    </MvTapSurface>
  );
}
