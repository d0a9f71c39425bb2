import styles from './live-fan-club-section-divider-title.module.css';

/** A heading between two lines that fade away from it. */
export function LiveFanClubSectionDividerTitle({ title }: { readonly title: string }) {
  return <h3 className={styles.title}>{title}</h3>;
}
