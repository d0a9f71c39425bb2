/*
 * Tells that a page couldn't be opened and offers the caller's `retry` or a step back.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import styles from './message-page.module.css';

/** Stands in for a page whose code couldn't be fetched or that failed while drawing. */
export function BrokenPage({ retry }: { retry: () => void }) {
  const { canPop, navigator } = useScreen();
  // Back is drawn only where the stack has something to go back to; elsewhere retrying is the one
  // way on.
  return (
    <div className={styles.page}>
      <div className={styles.glyph} aria-hidden="true" />
      <p>
        {pick(
          '页面打开失败，请检查网络后重试',
          'This page couldn’t be opened. Check your network and try again.',
        )}
      </p>
      <button type="button" onClick={retry}>
        {pick('重试', 'Retry')}
      </button>
      {canPop && (
        <button type="button" onClick={() => navigator.back()}>
          {pick('返回', 'Back')}
        </button>
      )}
    </div>
  );
}
