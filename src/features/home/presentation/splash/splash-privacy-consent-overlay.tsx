/*
 * Asks for the user's consent over the splash and hands the yes or no to its caller, storing
 * nothing itself. The notice comes from the service's configuration, and a built-in text takes its
 * place where there is none. In both texts the user agreement and the privacy policy are opened
 * through the same table of documents, so the two lead to the same pages.
 */
import { useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { TextLink } from '@/shared/agreements/text-link';
import { HtmlContent } from '@/shared/html/html-content';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { sysConfigProvider } from '@/shared/sys/sys-repository-impl';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import styles from './splash-privacy-consent-overlay.module.css';

interface Document {
  readonly configKey: string;
  /**
   * A function, so that the language is chosen each time the name is needed and not once when the
   * module loads.
   */
  readonly name: () => string;
  /** By these the links of the service's own notice are known. */
  readonly words: RegExp;
}

/**
 * The order counts: the agreement and the policy are taken from here by position, and a link goes
 * to the first entry whose words match.
 */
const documents: readonly Document[] = [
  {
    configKey: 'USER_AGREEMENT_CONFIG',
    name: () => pick('《用户协议》', 'User Agreement'),
    words: /user-?agreement/i,
  },
  {
    configKey: 'SERVICE_POLICY_CONFIG',
    name: () => pick('《隐私政策》', 'Privacy Policy'),
    words: /service-?policy|privacy-?policy/i,
  },
];
/**
 * The cast promises the type checker exactly two entries. It won't notice when the list above
 * grows, shrinks or is reordered.
 */
const [userAgreement, privacyPolicy] = documents as readonly [Document, Document];

/** So long the user is spared one notice that gives way to another. */
const NOTICE_WAIT_MS = 500;

/** The document opens over the notice, which is still there afterwards. */
const open = (screen: ScreenContext, { configKey, name }: Document) =>
  void AppRouteFacade.pushSysRichText(screen, { configKey, title: name() });

export interface SplashPrivacyConsentOverlayProps {
  /**
   * While true, the accept button shows that it is loading and the refuse button is disabled.
   */
  readonly isBusy: boolean;
  /** The yes couldn't be stored. */
  readonly isUnsaved: boolean;
  /**
   * Nothing closes here after a yes. The overlay goes when the caller stops rendering it.
   */
  readonly onAccept: () => void;
  readonly onRefuse: () => void;
}

/** Without a yes the app doesn't begin. */
export function SplashPrivacyConsentOverlay({
  isBusy,
  isUnsaved,
  onAccept,
  onRefuse,
}: SplashPrivacyConsentOverlayProps) {
  const notice = useWatch(sysConfigProvider('PRIVACY_STATEMENT_CONFIG'));
  const [isLate, setLate] = useState(false);
  // The canceller that clock.after returns becomes the effect's clean-up, so no timer is left when
  // the overlay goes sooner.
  useEffect(() => clock.after(NOTICE_WAIT_MS, () => setLate(true)), []);
  // For up to 500 ms neither text nor buttons are drawn. After that the built-in notice appears,
  // and the service's replaces it if it still comes. A request that fails after 100 ms doesn't
  // wait for the rest.
  if (notice.status === 'loading' && !isLate) return null;
  return (
    <div
      className={styles.veil}
      role="dialog"
      aria-modal="true"
      aria-label={pick('隐私声明', 'Privacy notice')}
    >
      <div className={styles.card}>
        <img className={styles.board} src={AppLocalImageEnum.privacyConsentBoardBg} alt="" />
        <img className={styles.mascot} src={AppLocalImageEnum.privacyConsentIp} alt="" />
        <div className={styles.surface}>
          <div className={styles.body}>
            <Notice html={notice.data?.trim()} />
          </div>
          {isUnsaved && (
            <p className={styles.unsaved} role="alert">
              {pick(
                '你的选择未能保存，手机存储空间可能已满，请清理后重试',
                'Your choice couldn’t be saved. The phone’s storage may be full: free some space and try again.',
              )}
            </p>
          )}
          <div className={styles.accept}>
            <MvButton
              variant="text"
              size="large"
              width={Number.POSITIVE_INFINITY}
              foregroundColor="#fff"
              label={pick('同意并进入应用', 'Agree and Enter')}
              loading={isBusy}
              onPressed={onAccept}
            />
          </div>
          <button type="button" className={styles.refuse} disabled={isBusy} onClick={onRefuse}>
            {pick('不同意', 'Disagree')}
          </button>
        </div>
      </div>
    </div>
  );
}

/** The service's notice, and the app's own where there is none. */
function Notice({ html }: { html: string | undefined }) {
  const screen = useScreen();
  // This covers a notice that hasn't come, one that couldn't be had and one of nothing but spaces,
  // which trim has made empty.
  if (!html) return <BuiltInNotice screen={screen} />;
  return (
    <HtmlContent
      html={html}
      onLink={(address) => {
        // An address with "userAgreement" or "user-agreement" in it opens the agreement, since
        // case and hyphen don't matter. An address that fits no entry does nothing.
        const document = documents.find(({ words }) => words.test(address));
        if (document) open(screen, document);
      }}
    />
  );
}

function BuiltInNotice({ screen }: { screen: ScreenContext }) {
  const link = (document: Document) => (
    <TextLink onTap={() => open(screen, document)}>{document.name()}</TextLink>
  );
  // The sentence is joined from pieces around the two links, so the English pieces carry their own
  // spaces, as in " and ".
  return (
    <p>
      {pick(
        '感谢你使用墨凡。为保障你的权益，请在进入应用前认真阅读并理解',
        'Thank you for using Morvane Theater. Before entering the app, please read and understand the ',
      )}
      {link(userAgreement)}
      {pick('和', ' and ')}
      {link(privacyPolicy)}
      {pick(
        '。我们会按照协议和政策说明收集、使用、存储和保护你的个人信息，并可能基于直播、短剧播放、商城交易、消息互动、客户服务、安全风控和必要的设备权限提供服务。点击“同意并进入应用”表示你已阅读并同意上述协议和政策；点击“不同意”将退出应用，你下次进入时仍会看到本声明。',
        '. We will collect, use, store, and protect your personal information as described in those documents, and may process necessary device permissions to provide live streaming, drama playback, shopping, messaging, customer support, and security services. By tapping "Agree and Enter", you confirm that you have read and agreed to those documents. Tapping "Disagree" exits the app, and this notice will be shown again next time.',
      )}
    </p>
  );
}
