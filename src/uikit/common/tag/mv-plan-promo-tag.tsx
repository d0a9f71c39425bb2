import styles from './mv-plan-promo-tag.module.css';

export interface MvPlanPromoTagProps {
  readonly label: string;
  /** A CSS gradient. */
  readonly gradient: string;
}

/** The mark on the corner of a plan that is recommended. */
export function MvPlanPromoTag({ label, gradient }: MvPlanPromoTagProps) {
  return (
    <span className={styles.tag} style={{ backgroundImage: `${SHEEN}, ${gradient}` }}>
      {label}
    </span>
  );
}

const SHEEN = 'linear-gradient(#ffffffb3, #ffffff00)';
