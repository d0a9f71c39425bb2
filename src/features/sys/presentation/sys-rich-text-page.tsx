import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { HtmlContent } from '@/shared/html/html-content';
import { hasHtml, type NavigationPayload } from '@/shared/navigation/models/navigation-payload';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { sysConfigProvider } from '@/shared/sys/sys-repository-impl';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './sys-rich-text-page.module.css';

type SysRichTextPageProps = PageProps<{ title: string; configKey: string }, NavigationPayload>;

/** A document under a title: the one that it was given, or else one that the service keeps. */
export function SysRichTextPage({ params, extra }: SysRichTextPageProps) {
  return (
    <MvAppScaffold
      title={extra?.title?.trim() || params.title}
      backgroundColor={mvColor.background}
      body={
        hasHtml(extra) ? (
          <Document html={extra?.html ?? ''} />
        ) : params.configKey.trim() ? (
          <ConfiguredDocument configKey={params.configKey} />
        ) : (
          <NoDocument />
        )
      }
    />
  );
}

function ConfiguredDocument({ configKey }: { configKey: string }) {
  const container = useContainer();
  const config = sysConfigProvider(configKey);
  const { status, data } = useWatch(config);
  if (data) return <Document html={data} />;
  if (status === 'loading')
    return (
      <div className={styles.loading}>
        <MvLoadingIndicator />
      </div>
    );
  if (status === 'data') return <NoDocument />;
  return <MvStateView state="error" onAction={() => container.invalidate(config)} />;
}

function Document({ html }: { html: string }) {
  return (
    <MvScrollView className={styles.document}>
      <HtmlContent html={html} />
    </MvScrollView>
  );
}

function NoDocument() {
  return <EmptyView message={pick('暂无内容', 'No content yet')} />;
}
