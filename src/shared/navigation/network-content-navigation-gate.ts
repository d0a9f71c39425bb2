import type { ScreenContext } from '@/router/screen-context';
import { pendingNetworkFeedbackProvider } from '../ports/app';

/** Pages that are nothing without the network don't open while it is out of order; the user is told instead. */
export const NetworkContentNavigationGate = {
  push<R>(screen: ScreenContext, push: () => Promise<R | undefined>): Promise<R | undefined> {
    const feedback = screen.container.read(pendingNetworkFeedbackProvider);
    if (!feedback) return push();
    feedback.present(screen);
    return Promise.resolve(undefined);
  },
};
