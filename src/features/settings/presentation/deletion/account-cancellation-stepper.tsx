/*
 * Draws the three steps with a line between them, filled up to the current one. The current index
 * counts from 0, while the circles show numbers from 1.
 */
import { pick } from '@/core/l10n/pick';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import styles from './account-cancellation-stepper.module.css';

/** Where the user is on the way: what is done has a tick, what is next is grey. */
export function AccountCancellationStepper({ current }: { readonly current: number }) {
  // In the order of the page's steps. The line's scale follows from their count: at index 1 of
  // three it is 1 / 2, half the track.
  const labels = [pick('注销须知', 'Notice'), pick('验证身份', 'Verify'), pick('确认注销', 'Confirm')];
  return (
    <ol className={styles.steps}>
      <div className={styles.track}>
        <div className={styles.done} style={{ transform: `scaleX(${current / (labels.length - 1)})` }} />
      </div>
      {labels.map((label, at) => (
        <li
          key={label}
          className={at <= current ? styles.reached : undefined}
          aria-current={at === current ? 'step' : undefined}
        >
          <span className={styles.circle}>
            <span className={styles.disc}>
              {at < current ? <LineGlyph path="M28 52 44 68 72 36" strokeWidth={12} /> : at + 1}
            </span>
          </span>
          {label}
        </li>
      ))}
    </ol>
  );
}
