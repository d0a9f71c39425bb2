import type { LocalFile } from '@/shared/files/local-file';
import { useFileAddress } from '@/shared/files/use-file-address';
import { RemovePictureMark } from '@/shared/pictures/remove-picture-mark';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import styles from './document-preview.module.css';

export interface DocumentPreviewProps {
  readonly photo: LocalFile | null;
  /** A drawing of what is wanted. */
  readonly placeholder: string;
  /** In design units. */
  readonly width: number;
  readonly height: number;
  readonly onRemove?: (() => void) | undefined;
}

/** The photo of a document, or what it should be of. */
export function DocumentPreview({ photo, placeholder, width, height, onRemove }: DocumentPreviewProps) {
  const address = useFileAddress(photo);
  return (
    <div className={styles.preview} style={{ width: w(width), height: w(height) }}>
      <img src={address ?? placeholder} alt="" />
      {!photo && <CameraBadge />}
      {photo && onRemove && <RemovePictureMark inset={w(4)} onRemove={onRemove} />}
    </div>
  );
}

/** Says that a photo belongs here. */
export function CameraBadge() {
  return (
    <span className={styles.badge}>
      <MvSvg icon={MvSvgIcon.photograph} size={w(16)} color="#fff" />
    </span>
  );
}
