/*
 * Shows two configured documents in cards and, below them, a bar with the button that applies for
 * the deletion and the row that takes the user's agreement. The agreement lives in
 * accountDeletionProvider: the row writes isNoticeAgreed through set and gets it back through the
 * watch.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { agreementDocuments } from '@/shared/agreements/agreement-document';
import { DocumentAgreementRow } from '@/shared/agreements/document-agreement-row';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { SysDocument } from '@/shared/sys/sys-document';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { accountDeletionProvider } from './account-deletion';
import styles from './steps.module.css';

/** What the user loses with the account. */
export function NoticeStep() {
  const screen = useScreen();
  const deletion = useHandle(accountDeletionProvider);
  // The selector narrows the watch to the one field that is drawn here. The bar isn't told of it:
  // a press calls apply with or without the agreement, so what happens without it is decided
  // there.
  const isAgreed = useWatch(accountDeletionProvider, ({ isNoticeAgreed }) => isNoticeAgreed);
  return (
    <div className={styles.step}>
      <MvScrollView className={styles.cards}>
        {['ACCOUNT_CANCELLATION_NOTICE', 'ACCOUNT_CANCELLATION_ISSUE'].map((configKey) => (
          <div key={configKey} className={styles.card}>
            <SysDocument size="compact" configKey={configKey} />
          </div>
        ))}
      </MvScrollView>
      <MainActBar label={pick('申请注销', 'Request Deletion')} onPressed={() => void deletion.apply(screen)}>
        <DocumentAgreementRow
          documents={[agreementDocuments.accountCancellation]}
          value={isAgreed}
          onChanged={(isNoticeAgreed) => deletion.set({ isNoticeAgreed })}
          leadingText={pick('我已仔细阅读并知晓上述', 'I have carefully read and understood the')}
        />
      </MainActBar>
    </div>
  );
}
