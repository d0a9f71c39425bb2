import { type Override, override } from '@/core/state/container';
import { pendingNetworkFeedbackProvider } from '@/shared/navigation/feature-answers';
import { fetchAfterFirstPage } from '../after-first-page';

/** The service that watches over the network reads it first, so that its code is there when a page opens. */
export const connections: readonly Override[] = [
  override(pendingNetworkFeedbackProvider, (ref) => {
    void fetchAfterFirstPage(() => import('../follow-network-feedback')).then((file) =>
      file.followNetworkFeedback(ref),
    );
    return null;
  }),
];
