/*
 * Shows a modal with three numbered steps for linking phone and computer, then the path the
 * picture takes. A caller passes its screen to the exported function, which puts the guide on top
 * of it; the guide ends itself through its button.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import styles from './encoder-guide.module.css';

/** How a phone's camera gets into an encoder on a computer. */
export const showLiveObsAssistantGuide = (screen: ScreenContext) =>
  MvModal.showContent(screen, pick('连接助手引导', 'Connection assistant guide'), <Guide />);

/**
 * Keeps no state and reports nothing back: it explains the link but doesn't make it.
 */
function Guide() {
  // Asked for inside the modal's content, and used to close the guide, not the page beneath it.
  const modal = useScreen();
  // Built while rendering, so pick is asked for the words each time. The const assertion keeps
  // every entry a pair of title and description, which the destructuring below relies on.
  const steps = [
    [
      pick('打开连接助手', 'Open the assistant'),
      pick(
        '在电脑上启动「墨凡OBS连接助手」桌面端软件',
        'Launch the Morvane OBS Connection Assistant desktop app.',
      ),
    ],
    [
      pick('启动服务', 'Start the service'),
      pick(
        '在连接助手中点击「启动服务」，等待服务就绪',
        'Select Start Service in the assistant and wait until it is ready.',
      ),
    ],
    [
      pick('扫码连接', 'Scan to connect'),
      pick(
        '使用本页扫码功能识别电脑端二维码，建立连接',
        'Scan the QR code shown on the computer to connect.',
      ),
    ],
  ] as const;
  // Titles serve as keys and so must differ from each other. Positions count from 0, hence the
  // first step shows 0 + 1 = 1.
  return (
    <>
      <ol className={styles.steps}>
        {steps.map(([title, description], at) => (
          <li key={title}>
            <span className={styles.number}>{at + 1}</span>
            <div>
              <h3 className={styles.title}>{title}</h3>
              <p className={styles.description}>{description}</p>
            </div>
          </li>
        ))}
      </ol>
      <p className={styles.flow}>
        {pick(
          '手机摄像头 → 墨凡OBS连接助手 → OBS → 平台',
          'Phone camera → Morvane OBS assistant → OBS → platform',
        )}
      </p>
      <MvButton
        width={Number.POSITIVE_INFINITY}
        backgroundColor="#ff0c711a"
        foregroundColor="#ff0c71"
        label={pick('我知道了', 'Got it')}
        onPressed={() => modal.close()}
      />
    </>
  );
}
