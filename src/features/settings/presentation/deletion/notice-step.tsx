import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { agreementDocuments } from '@/shared/agreements/agreement-document';
import { DocumentAgreementRow } from '@/shared/agreements/document-agreement-row';
import { HtmlContent } from '@/shared/html/html-content';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { sysConfigProvider } from '@/shared/sys/sys-repository-impl';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { accountDeletionProvider } from './account-deletion';
import styles from './steps.module.css';

/** What the user loses with the account. */
export function NoticeStep() {
  const screen = useScreen();
  const deletion = useHandle(accountDeletionProvider);
  const isAgreed = useWatch(accountDeletionProvider, ({ isNoticeAgreed }) => isNoticeAgreed);
  return (
    <div className={styles.step}>
      <MvScrollView className={styles.cards}>
        <HtmlCard configKey="ACCOUNT_CANCELLATION_NOTICE" />
        <HtmlCard configKey="ACCOUNT_CANCELLATION_ISSUE" />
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

/** A document of the service's. One that can't be had takes the other along no more than the button. */
function HtmlCard({ configKey }: { readonly configKey: string }) {
  const container = useContainer();
  const config = sysConfigProvider(configKey);
  const { status, data } = useWatch(config);
  return (
    <div className={styles.card}>
      {data?.trim() ? (
        <HtmlContent html={data} />
      ) : status === 'loading' ? (
        <div className={styles.loading}>
          <MvLoadingIndicator />
        </div>
      ) : status === 'error' ? (
        <MvStateView state="error" size="compact" onAction={() => container.invalidate(config)} />
      ) : (
        <p className={styles.nothing}>{pick('暂无内容', 'No content yet')}</p>
      )}
    </div>
  );
}
