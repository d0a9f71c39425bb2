/*
 * Shows the operators' text under a config key as HTML, with a spinner while it loads and a short
 * notice if it is blank.
 */
import { pick } from '@/core/l10n/pick';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import type { MvStateViewSize } from '@/uikit/feedback/state-view/mv-state-view';
import { HtmlContent } from '../html/html-content';
import { sysConfigProvider } from './sys-repository-impl';

export interface SysDocumentProps {
  readonly configKey: string;
  readonly size?: MvStateViewSize;
}

/** One of the documents that the operators write. */
export function SysDocument({ configKey, size = 'normal' }: SysDocumentProps) {
  // A text that can't be had fails the provider, so the notice stands for one that came back blank
  // or missing. Trimming serves the test only; HtmlContent gets the text as it came.
  return (
    <LoadedView provider={sysConfigProvider(configKey)} size={size} loading={<MvLoadingIndicator />}>
      {(html) =>
        html.trim() ? (
          <HtmlContent html={html} />
        ) : (
          <EmptyView size={size} message={pick('暂无内容', 'No content yet')} />
        )
      }
    </LoadedView>
  );
}
