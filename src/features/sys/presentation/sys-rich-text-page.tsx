/*
 * Shows a titled document from one of two sources: html that came with the navigation goes first,
 * then the document that configKey names. With neither of them the body is an empty view.
 */
import { pick } from '@/core/l10n/pick';
import type { PageProps } from '@/router/page-route';
import { HtmlContent } from '@/shared/html/html-content';
import { hasHtml, type NavigationPayload } from '@/shared/navigation/models/navigation-payload';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { SysDocument } from '@/shared/sys/sys-document';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './sys-rich-text-page.module.css';

type SysRichTextPageProps = PageProps<{ title: string; configKey: string }, NavigationPayload>;

/** A document under a title: the one that it was given, or else one that the service keeps. */
export function SysRichTextPage({ params, extra }: SysRichTextPageProps) {
  // A key of nothing but blanks counts as none, so without html it leads to the empty view and not
  // to a lookup.
  const configKey = params.configKey.trim();
  // A title in extra that is blank after trimming gives way to the one in params, as does a
  // missing one.
  return (
    <MvAppScaffold
      title={extra?.title?.trim() || params.title}
      backgroundColor={mvColor.background}
      body={
        hasHtml(extra) || configKey ? (
          <MvScrollView className={styles.document}>
            {hasHtml(extra) ? (
              <HtmlContent html={extra?.html ?? ''} />
            ) : (
              <SysDocument configKey={configKey} />
            )}
          </MvScrollView>
        ) : (
          <EmptyView message={pick('暂无内容', 'No content yet')} />
        )
      }
    />
  );
}
