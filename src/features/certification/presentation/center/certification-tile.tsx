/*
 * Draws one thing that can be verified, with a label for its stage. The label is a button of its
 * own where an application can be made, and plain text where one is pending or verified. Nothing
 * is kept here: the caller gives the stage and decides where both taps lead.
 */
import { pick } from '@/core/l10n/pick';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { ReviewStage } from '../../domain/review';
import styles from './certification-tile.module.css';

export interface CertificationTileProps {
  readonly picture: string;
  readonly title: string;
  readonly subtitle: string;
  readonly stage: ReviewStage;
  readonly onTap: () => void;
  /** The label that asks to begin, or to begin again. */
  readonly onApply: () => void;
}

/** Something that can be verified, and how it stands. */
export function CertificationTile({
  picture,
  title,
  subtitle,
  stage,
  onTap,
  onApply,
}: CertificationTileProps) {
  // Needs a word for each ReviewStage; a stage added to that type has to be added here too.
  const words = {
    none: pick('去认证', 'Verify'),
    pending: pick('审核中', 'Pending'),
    verified: pick('已认证', 'Verified'),
    refused: pick('重新认证', 'Re-verify'),
  }[stage];
  // The plain label takes its style by the stage's name, so only pending and verified need a class
  // in the style sheet.
  const canApply = stage === 'none' || stage === 'refused';
  return (
    <MvTapSurface className={styles.tile} onTap={onTap}>
      <MvLocalImage image={picture} width={w(48)} height={w(48)} />
      <div className={styles.words}>
        <strong className={styles.title}>{title}</strong>
        <span className={styles.subtitle}>{subtitle}</span>
      </div>
      {canApply ? (
        <MvTapSurface className={styles.action} onTap={onApply}>
          <span className={styles.label}>{words}</span>
        </MvTapSurface>
      ) : (
        <span className={`${styles.label} ${styles[stage]}`}>{words}</span>
      )}
    </MvTapSurface>
  );
}
