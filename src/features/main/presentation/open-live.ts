import { Generations } from '@/core/async/generations';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { liveAnchorAuthCheckerProvider } from '@/shared/ports/live';
import { MvLoading } from '@/uikit/feedback/loading/mv-loading';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';

const VERIFIED = 1;
/** The user isn't known at all; that is no fault of the app's. */
const UNKNOWN_USER = 'A00001';

/** What somebody who isn't an anchor yet is told on the way to becoming one. */
const hints: Readonly<Record<number, () => string>> = {
  [-1]: () => pick('请先完成主播认证', 'Please complete anchor authentication first'),
  0: () => pick('您已提交主播认证申请，正在审核中', 'Your anchor authentication application is under review'),
};

const taps = new Generations();

/**
 * Leads an anchor to their live room, and everybody else to where they become one. Only the last tap counts, and none
 * does any more when another user has signed in, the user has signed out, or a link has led them elsewhere.
 */
export async function openLive(screen: ScreenContext): Promise<void> {
  const { container, navigator } = screen;
  const { location } = navigator;
  const tap = taps.next();
  const userId = container.read(currentUserIdProvider);
  if (userId === null) return void AppRouteFacade.pushLogin(screen);

  const loading = MvLoading.show(screen);
  const stopListening = container.listen(currentUserIdProvider, () => {
    taps.end();
    loading.hide();
  });
  const status = await container
    .read(liveAnchorAuthCheckerProvider)
    .checkAuthStatus()
    .then(({ authStatus }) => authStatus)
    .catch((error) => {
      const isExpected = error instanceof ApiException && error.code === UNKNOWN_USER;
      if (tap.isCurrent && !isExpected) Log.e('Failed to check auth status', error);
      return null;
    });
  stopListening();
  loading.hide();
  if (!tap.isCurrent || navigator.location !== location) return;
  if (status === VERIFIED) return void AppRouteFacade.pushLiveHome(screen);
  const hint = status === null ? undefined : hints[status];
  if (hint) MvFeedback.toast(screen, hint());
  void AppRouteFacade.pushMineCertificationCenter(screen);
}
