/*
 * Shows the last question before the deletion and passes both answers, going through with it or
 * thinking again, to the handle of accountDeletionProvider. The component keeps no state of its
 * own. It watches isDestroying and refusal there, so whatever the two calls change in the provider
 * comes back as a new render, with a busy button or an alert.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { accountDeletionProvider } from './account-deletion';
import styles from './steps.module.css';

/** The last word before the account is gone. */
export function ConfirmStep() {
  const screen = useScreen();
  const deletion = useHandle(accountDeletionProvider);
  // While isDestroying is true the main button shows loading and the way back is disabled, so the
  // user can't leave by it during a running deletion. A refusal shows as an alert above both
  // buttons, and both stay on the page with it.
  const { isDestroying, refusal } = useWatch(accountDeletionProvider);
  return (
    <MvScrollView className={styles.cards}>
      <div className={`${styles.card} ${styles.confirm}`}>
        <h2 className={styles.title}>{pick('确认永久注销', 'Confirm Permanent Deletion')}</h2>
        <p>{pick('您已通过身份验证。点击确认注销后', 'Identity verified. After you confirm deletion,')}</p>
        <p className={styles.warning}>
          {pick(
            '您的账号及所有数据将被永久删除，此操作不可逆！',
            'your account and all data will be permanently deleted. This cannot be undone!',
          )}
        </p>
        {refusal && (
          <p className={`${styles.warning} ${styles.refusal}`} role="alert">
            {refusal}
          </p>
        )}
        <MainActButton
          label={isDestroying ? pick('加载中...', 'Loading...') : pick('确认注销', 'Confirm Deletion')}
          loading={isDestroying}
          onPressed={() => void deletion.confirm(screen)}
        />
        <MvTapSurface className={styles.think} disabled={isDestroying} onTap={() => deletion.thinkAgain()}>
          {pick('我再想想', 'Maybe later')}
        </MvTapSurface>
      </div>
    </MvScrollView>
  );
}
