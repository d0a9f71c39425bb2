/** What an anchor does whose pictures come from an encoder on a computer. */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { LiveObsGuidanceStage } from '../../session/anchor/encoder';
import styles from './encoder-guidance.module.css';
import { showLiveObsAssistantGuide } from './encoder-guide';

/**
 * Doubles as the class name for the title's colour: the card looks up styles[tone], so a new tone
 * needs a class of the same name in the stylesheet.
 */
export type LiveObsAssistantStatusTone = 'neutral' | 'success' | 'warning' | 'error';

/**
 * One stage put into words. The card shows title, hint and tone, while the scene takes buttonText
 * for its start button, so both tell of the same stage.
 */
export interface EncoderGuidance {
  readonly title: string;
  /**
   * Says what to do next. The card also joins it to the title for screen readers, as in "Stream
   * ready. Use the button below to go live for viewers".
   */
  readonly hint: string;
  readonly tone: LiveObsAssistantStatusTone;
  /** Of the button that starts the broadcast. */
  readonly buttonText: string;
}

/**
 * Has no default on purpose of the types: as each case returns, a stage added to
 * LiveObsGuidanceStage without a case here leaves a path with no return, which strict type
 * checking reports. It merely chooses words; whether the button can be pressed is decided by
 * canPublish in the scene.
 */
export function guidanceFor(stage: LiveObsGuidanceStage): EncoderGuidance {
  switch (stage) {
    // The assistant is there but no pictures are yet, so this is a warning, and the next step lies
    // on the computer.
    case 'waitingForObs':
      return {
        title: pick('助手已连接', 'Assistant connected'),
        hint: pick('请在电脑端 OBS 点击“开始直播”', 'Select Start Streaming in OBS on your computer'),
        tone: 'warning',
        buttonText: pick('等待 OBS 推流', 'Waiting for OBS stream'),
      };
    case 'interrupted':
      return {
        title: pick('连接已中断', 'Connection interrupted'),
        hint: pick('请检查电脑端连接助手和当前网络', 'Check the desktop assistant and your network'),
        tone: 'warning',
        buttonText: pick('等待连接恢复', 'Waiting for connection'),
      };
    // The one stage with the error tone. An interruption stays a warning, as its button text
    // speaks of waiting, while this one asks for the problem to be solved first.
    case 'failed':
      return {
        title: pick('连接失败', 'Connection failed'),
        hint: pick('请检查连接助手和 OBS 配置后重试', 'Check the assistant and OBS setup, then try again'),
        tone: 'error',
        buttonText: pick('请先解决连接问题', 'Resolve connection first'),
      };
    case 'living':
      return {
        title: pick('直播中', 'Live'),
        hint: pick('当前直播正在进行', 'This live session is in progress'),
        tone: 'success',
        buttonText: pick('直播中', 'Live'),
      };
    // The stage whose button text invites a tap. Pictures arriving from OBS don't put the anchor
    // before viewers; that takes the start button.
    case 'readyToPublish':
      return {
        title: pick('推流已就绪', 'Stream ready'),
        hint: pick('点击下方按钮，正式向观众开播', 'Use the button below to go live for viewers'),
        tone: 'success',
        buttonText: pick('开始直播', 'Start live'),
      };
    case 'disconnected':
      return {
        title: pick('未连接', 'Not connected'),
        hint: pick(
          '请打开电脑端连接助手，启动服务后扫码',
          'Open the desktop assistant, start its service, then scan the QR code',
        ),
        tone: 'neutral',
        buttonText: pick('请先连接助手', 'Connect assistant first'),
      };
  }
}

/** How the encoder is doing. Phone and assistant can't be paired yet. */
export function LiveObsAssistantConnectionCard({ title, hint, tone }: EncoderGuidance) {
  // Needed to open the guide over the page that holds this card.
  const screen = useScreen();
  return (
    <section className={styles.card} aria-label={`${title}. ${hint}`}>
      <div className={styles.words}>
        <div className={styles.row}>
          <h2 className={`${styles.title} ${styles[tone]}`}>{title}</h2>
          <MvTapSurface
            className={styles.help}
            aria-label={pick('查看连接助手引导', 'View connection assistant guide')}
            onTap={() => void showLiveObsAssistantGuide(screen)}
          >
            ?
          </MvTapSurface>
        </div>
        <p className={styles.hint}>{hint}</p>
      </div>
      <MvTapSurface
        className={styles.scan}
        disabled
        aria-label={pick('扫码连接助手', 'Scan assistant QR code')}
      >
        <MvSvg icon={AppSvgIcon.obsScan} size={w(22)} color="#fff" />
      </MvTapSurface>
    </section>
  );
}
