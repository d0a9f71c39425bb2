/*
 * Draws a labelled row of five stars and reports the one that is tapped. It keeps no rating
 * itself: the new number goes to onChange, and the stars move only when the parent passes it back
 * as value.
 */
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mall-star-rating-row.module.css';

/**
 * The order matters: index 0 belongs to rating 1. The words are React keys as well, so they have
 * to differ from each other.
 */
const words = () => [
  pick('很不满意', 'Very Dissatisfied'),
  pick('不满意', 'Dissatisfied'),
  pick('一般', 'Average'),
  pick('满意', 'Satisfied'),
  pick('超赞', 'Excellent'),
];

export interface MallStarRatingRowProps {
  readonly label: string;
  /** From 1 to 5. */
  readonly value: number;
  readonly onChange: (value: number) => void;
}

/**
 * With value 3, the stars at index 0 to 2 are filled, only the one at index 2 is checked, and the
 * word shown is the third, "Average".
 */
export function MallStarRatingRow({ label, value, onChange }: MallStarRatingRowProps) {
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <div role="radiogroup" aria-label={label} className={styles.stars}>
        {words().map((word, at) => (
          <MvTapSurface
            key={word}
            className={styles.star}
            role="radio"
            aria-checked={value === at + 1}
            aria-label={word}
            onTap={() => onChange(at + 1)}
          >
            <MvSvg
              icon={at < value ? AppSvgIcon.fivePointedStarSelect : MvSvgIcon.fivePointedStar}
              size={w(22)}
            />
          </MvTapSurface>
        ))}
      </div>
      <span className={styles.word}>{words()[value - 1]}</span>
    </div>
  );
}
