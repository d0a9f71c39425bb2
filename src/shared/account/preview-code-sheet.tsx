/*
 * Puts a verification code on a bottom sheet and waits for the user's answer. The sheet's button
 * closes it with true, and the caller gets that as a boolean; filling in the code is left to the
 * caller.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { r } from '@/uikit/foundation/design-units';
import styles from './preview-code-sheet.module.css';

/** Shows a code that was not sent. Answers whether the user wants it filled in. */
export async function showPreviewCode(
  screen: ScreenContext,
  code: string,
  message: string | null,
): Promise<boolean> {
  // An empty message falls back to the default title too, as null does.
  const title = message || pick('测试环境验证码已生成', 'A test verification code has been generated');
  // Closing the sheet in another way than by its button does not yield true, so it counts as a no.
  return (await MvBottomSheet.show(screen, <PreviewCode title={title} code={code} />)) === true;
}

/**
 * The screen it closes is the sheet's own, taken from useScreen, not the one that asked.
 */
function PreviewCode({ title, code }: { title: string; code: string }) {
  const sheet = useScreen();
  return (
    <div className={styles.content}>
      <h2>{title}</h2>
      <output>{code}</output>
      <p>
        {pick(
          '该验证码仅用于非生产环境测试，不会发送真实短信。',
          'This verification code is for non-production testing only and no real SMS will be sent.',
        )}
      </p>
      <MvButton
        size="large"
        width={Number.POSITIVE_INFINITY}
        height={r(48)}
        label={pick('一键填入验证码', 'Fill verification code')}
        onPressed={() => sheet.close(true)}
      />
    </div>
  );
}
