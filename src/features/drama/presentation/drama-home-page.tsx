import { pick } from '@/core/l10n/pick';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';

/** Where links lead that name no drama. */
export function DramaHomePage() {
  const title = pick('短剧', 'Drama');
  return <MvAppScaffold title={title} body={<EmptyView message={title} />} />;
}
