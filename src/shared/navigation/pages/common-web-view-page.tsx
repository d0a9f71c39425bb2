/*
 * Shows a web page that the host puts in the place of an empty element, framed by an app bar and a
 * toolbar. The element's id goes to a WebViewHost, which asks the host over the bridge to open the
 * content and hears how loading gets on. That state comes back through a subscription and decides
 * whether the progress bar, the failure panel or just the web page is seen. The toolbar and the
 * retry button act on the same WebViewHost, while opening in the browser goes through the
 * launcher.
 */
import arrowSquareOut from '@phosphor-icons/core/regular/arrow-square-out.svg';
import { useEffect, useId, useState, useSyncExternalStore } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvStateGlyph } from '@/uikit/feedback/state-view/mv-state-glyph';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { externalUrlLauncherProvider } from '../../device/external-url-launcher';
import type { NavigationPayload } from '../models/navigation-payload';
import styles from './common-web-view-page.module.css';
import { classifyWebViewError } from './web-view-error';
import { WebViewHost, webViewContent } from './web-view-host';

/**
 * A function, so that the language is picked at each use and not once when the module is loaded.
 */
const openInBrowserLabel = () => pick('在浏览器中打开', 'Open in browser');

/** A web page, or a document that the page was given. It keeps its title wherever the user goes inside. */
export function CommonWebViewPage({
  params: { url = '' },
  extra,
}: PageProps<{ url?: string | undefined }, NavigationPayload>) {
  const screen = useScreen();
  // Messages from the host carry this id, and a WebViewHost passes over those with another one, so
  // web pages open at the same time don't mix up their states.
  const view = useId();
  // The initializer makes one host object that is kept across renders; a later change of the
  // address or the extra doesn't reach it. Making it asks nothing of the bridge, which is left to
  // the effect below.
  const [host] = useState(
    () =>
      new WebViewHost(
        screen.container.read(hostBridgeProvider),
        view,
        webViewContent(url, extra?.html, extra?.baseUrl),
      ),
  );
  // Effects run once the element with the id is in the document, so the host can find it. Leaving
  // the page stops the listening and closes the web page.
  useEffect(() => {
    host.open();
    return () => host.dispose();
  }, [host]);
  // Both are arrow functions kept in fields, so they work without their object and stay the same
  // between renders. A new function each time would make React subscribe again on every render.
  const { percent, failure } = useSyncExternalStore(host.subscribe, host.state);

  // Opens the address this page was given, not the one the user has since reached inside it.
  const openInBrowser = () => {
    screen.container
      .read(externalUrlLauncherProvider)
      .open(url)
      .catch((error) => {
        Log.w('[WebView] 无法在浏览器中打开', error);
        MvToast.show(screen, pick('无法在浏览器中打开', 'Can’t be opened in the browser'), { type: 'error' });
      });
  };
  // Leaves this page, whereas the back button of the toolbar moves within the web page's own
  // history.
  const close = () => void screen.navigator.back();

  // A failure may be an empty text, so it is compared with null and not tested for truth. The
  // element for the web page is hidden then but not removed, as a retry needs its id again.
  // Progress is drawn by scaling: 40 percent gives scaleX(0.4), and at 100 the bar goes away.
  return (
    <MvScaffold
      appBar={
        <MvAppBar
          title={extra?.title ?? ''}
          actions={
            <>
              <MvIconButton icon={arrowSquareOut} tooltip={openInBrowserLabel()} onPressed={openInBrowser} />
              <MvIconButton icon={MvSvgIcon.close} semanticLabel={pick('关闭', 'Close')} onPressed={close} />
            </>
          }
        />
      }
      body={
        <div className={styles.body}>
          <div id={view} className={styles.view} hidden={failure !== null} />
          {failure !== null && (
            <Failure text={failure} onRetry={() => host.refresh()} onOpenInBrowser={openInBrowser} />
          )}
          {failure === null && percent < 100 && (
            <div
              className={styles.progress}
              role="progressbar"
              aria-label={pick('加载中', 'Loading')}
              aria-valuenow={Math.round(percent)}
              style={{ transform: `scaleX(${percent / 100})` }}
            />
          )}
        </div>
      }
      bottomNavigationBar={
        <div className={styles.toolbar}>
          <Tool
            icon={AppSvgIcon.icBackLeft}
            label={pick('后退', 'Back')}
            onPressed={() => host.move('back')}
          />
          <Tool
            icon={AppSvgIcon.icBackRight}
            label={pick('前进', 'Forward')}
            onPressed={() => host.move('forward')}
          />
          <Tool icon={AppSvgIcon.icRedo} label={pick('刷新', 'Reload')} onPressed={() => host.refresh()} />
        </div>
      }
    />
  );
}

function Tool({ icon, label, onPressed }: { icon: string; label: string; onPressed: () => void }) {
  return <MvIconButton icon={icon} semanticLabel={label} onPressed={onPressed} />;
}

interface FailureProps {
  /**
   * What the platform said; when it is empty, a general message is shown.
   */
  readonly text: string;
  readonly onRetry: () => void;
  readonly onOpenInBrowser: () => void;
}

/**
 * Takes the place of the web page after a failure. The text is sorted by its words: "SSL
 * certificate error" gives the lock and, as the one kind that does, the button for the browser. A
 * text that fits no kind, such as "net::ERR_FAILED", is shown as it is.
 */
function Failure({ text, onRetry, onOpenInBrowser }: FailureProps) {
  const { message, glyph, mayOpenInBrowser } = classifyWebViewError(text);
  return (
    <div className={styles.failure} role="alert">
      <div className={styles.glyph}>
        <MvStateGlyph kind={glyph} />
      </div>
      {message}
      <MvButton
        label={pick('重试', 'Retry')}
        size="large"
        icon={<MvSvg icon={AppSvgIcon.icRedo} size={18} color="currentColor" />}
        onPressed={onRetry}
      />
      {mayOpenInBrowser && (
        <MvButton
          label={openInBrowserLabel()}
          size="large"
          variant="text"
          icon={<MvSvg icon={arrowSquareOut} size={18} color="currentColor" />}
          onPressed={onOpenInBrowser}
        />
      )}
    </div>
  );
}
