import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';

/** A tab of a profile that has nothing to show. */
export function MineDynamicEmptyState({ message }: { readonly message: string }) {
  return <EmptyView message={message} picture={AppSvgIcon.mineDynamicEmpty} />;
}
