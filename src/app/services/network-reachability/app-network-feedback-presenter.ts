import { pick } from '@/core/l10n/pick';
import type { NetworkReachabilityFeedbackState } from '@/core/network/reachability/network-reachability-feedback';
import type { ScreenContext } from '@/router/screen-context';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';

export const AppNetworkFeedbackPresenter = {
  /**
   * Tells the user what is wrong with the network: in one notice for each incident, which stays longer when it is told
   * again, and gives way when there is something else to tell than in the `previous` state.
   */
  present(
    screen: ScreenContext | null,
    feedback: NetworkReachabilityFeedbackState,
    previous: NetworkReachabilityFeedbackState | null = feedback,
  ): void {
    const message = messageFor(feedback);
    const isNews = previous !== null && messageFor(previous) !== message;
    MvFeedback.toast(screen, message, {
      dedupeKey: `network_incident_${feedback.incidentId}`,
      renew: !isNews,
      replace: isNews,
    });
  },
};

function messageFor({ result, connectionKinds }: NetworkReachabilityFeedbackState): string {
  if (result.status === 'deviceOffline') {
    return pick('当前无网络连接，请检查网络', 'No network connection. Please check your network.');
  }
  if (result.status === 'restricted' && connectionKinds.includes('wifi')) {
    return pick('已连接 Wi-Fi 但无法访问互联网', 'Connected to Wi-Fi but no internet access');
  }
  return pick('当前网络不给力，正在重试…', 'Weak network connection. Retrying…');
}
