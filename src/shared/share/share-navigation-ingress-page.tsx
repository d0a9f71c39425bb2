/*
 * Opens what a shared address stands for and shows how that is going. Once a frame has passed, an
 * effect hands the address to the ingress. On `navigated` the page closes itself; any other status
 * goes into state, where it ends the spinner and picks the message.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import type { ParsedLocation } from '@/router/location';
import { useScreen } from '@/router/use-screen';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import {
  type ShareNavigationIngressStatus,
  shareNavigationIngressProvider,
} from './share-navigation-ingress';
import styles from './share-navigation-ingress-page.module.css';

/** Shown until what was shared takes its place, or for as long as the user likes when it can't. */
export function ShareNavigationIngressPage({ location }: { location: ParsedLocation }) {
  const screen = useScreen();
  // Null for as long as the opening runs. `navigated` is never stored, since that ending closes
  // the page instead.
  const [status, setStatus] = useState<ShareNavigationIngressStatus | null>(null);

  // What `afterFrame` returns becomes the effect's cleanup, which React runs when the page
  // unmounts and before the effect runs again for another `location`.
  useEffect(
    () =>
      afterFrame(() => {
        const opening = screen.container.read(shareNavigationIngressProvider).open(location.text);
        // Who would rather stay with what lies beneath has it before them again.
        void opening.then((status) => (status === 'navigated' ? screen.close() : setStatus(status)));
      }),
    [screen, location],
  );

  return (
    <MvScaffold
      appBar={<MvAppBar />}
      safeArea
      body={
        <div className={styles.body} role="status">
          {status === null && <MvSpinner size={28} color={mvAccent} />}
          {messageOf(status)}
        </div>
      }
    />
  );
}

/**
 * Null falls to the default, so the words about opening stand beside the spinner from the first
 * render.
 */
function messageOf(status: ShareNavigationIngressStatus | null): string {
  switch (status) {
    case 'invalidTarget':
      return pick('分享链接无效或已损坏', 'This share link is invalid or damaged');
    case 'navigationFailed':
      return pick('暂时无法打开该分享内容', 'Unable to open this shared content right now');
    default:
      return pick('正在打开分享内容…', 'Opening shared content…');
  }
}
