/*
 * Names the location that wasn't found and offers a way out of it.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import styles from './message-page.module.css';

/** Stands where a location leads to no page. */
export function NotFoundPage({ location }: { location: string }) {
  const { navigator } = useScreen();
  // Where `pop` has nothing to go back to, its false answer lets the button lead to '/' instead.
  return (
    <div className={styles.page}>
      <p>{pick(`找不到页面：${location}`, `Page not found: ${location}`)}</p>
      <button type="button" onClick={() => navigator.pop() || navigator.go('/')}>
        {pick('返回', 'Back')}
      </button>
    </div>
  );
}
