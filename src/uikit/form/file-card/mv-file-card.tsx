/*
 * Draws a file as a tappable card with a badge, its name, its size and a button for removal. The
 * name passes through `fileKind` and the byte count through `formatFileSize` at every render. The
 * card holds no state, so both taps go straight to the parent's callbacks.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { fileKind, formatFileSize } from './file-kind';
import styles from './mv-file-card.module.css';

export interface MvFileCardProps {
  /**
   * Shown in full and also the source of the badge; the file's content plays no part.
   */
  readonly fileName: string;
  /** Bytes. */
  readonly fileSize: number;
  readonly onTap: () => void;
  /**
   * Only reports the press; the card stays until the parent stops rendering it.
   */
  readonly onRemove: () => void;
}

/** One file that was put into a form. */
export function MvFileCard({ fileName, fileSize, onTap, onRemove }: MvFileCardProps) {
  // Null means a PDF, which gets the picture; an unknown ending still has a kind, labelled FILE.
  const kind = fileKind(fileName);
  return (
    // For a finger the whole card; for a keyboard and a screen reader the file and its removal are two things.
    <MvTapSurface className={styles.card} onTap={onTap} role="group" tabIndex={undefined}>
      <div className={styles.file} {...tapTarget({ onTap })}>
        {kind ? (
          <div className={styles.badge} style={{ color: kind.color }}>
            {kind.label}
          </div>
        ) : (
          <MvSvg icon={MvSvgIcon.filePdf} size={32} />
        )}
        <div className={styles.text}>
          <div className={styles.name}>{fileName}</div>
          <div className={styles.size}>{formatFileSize(fileSize)}</div>
        </div>
      </div>
      <MvIconButton
        icon={<LineGlyph path="M25 25 75 75M75 25 25 75" strokeWidth={12} />}
        tooltip={pick('删除', 'Delete')}
        onPressed={onRemove}
      />
    </MvTapSurface>
  );
}
