import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './square-publish-button.module.css';

interface SquarePublishButtonProps {
  readonly label: string;
  readonly onPressed: () => void;
}

/** A glossy pill that leads to a post of one's own. */
export function SquarePublishButton({ label, onPressed }: SquarePublishButtonProps) {
  return (
    <MvTapSurface className={styles.button} onTap={onPressed}>
      <LineGlyph path="M10 50H90M50 10V90" strokeWidth={16} />
      {label}
    </MvTapSurface>
  );
}
