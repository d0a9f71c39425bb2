/** What the anchor's ticket sheets stand on: gold for the ticket, lilac for the monthly one. */
import styles from './sheet-backgrounds.module.css';

/** Both colours lie there from the start, so that a swipe only lets one of them shine through the other. */
export function LiveStreamingPaidSettingsBackground() {
  return (
    <div className={styles.ground} aria-hidden="true">
      <div className={`${styles.glow} ${styles.gold}`} />
      <div className={`${styles.glow} ${styles.lilac} ${styles.following}`} />
      <Shards />
    </div>
  );
}

export interface LiveStreamingBlurSheetBackgroundProps {
  readonly variant: 'ticketShared' | 'monthlyRecord';
}

export function LiveStreamingBlurSheetBackground({ variant }: LiveStreamingBlurSheetBackgroundProps) {
  return <div className={`${styles.ground} ${styles[variant]}`} aria-hidden="true" />;
}

const shards = [
  '0,0 150,0 60,120 0,150',
  '150,0 255,0 170,95 60,120',
  '255,0 375,0 375,70 205,60',
  '375,70 375,190 250,130 205,60',
  '0,150 60,120 120,210 0,260',
  '170,95 250,130 210,240 120,210',
];

/** Light that falls through cut glass. */
function Shards() {
  return (
    <svg className={styles.shards} viewBox="0 0 375 540" preserveAspectRatio="none" aria-hidden="true">
      <linearGradient id="paid-settings-shard" x1="0" y1="0" x2="1" y2="1">
        <stop stopColor="#fff" stopOpacity="0.4" />
        <stop offset="1" stopColor="#fff" stopOpacity="0" />
      </linearGradient>
      {shards.map((points) => (
        <polygon key={points} points={points} fill="url(#paid-settings-shard)" />
      ))}
    </svg>
  );
}
