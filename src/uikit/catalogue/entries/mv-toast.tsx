/*
 * Shows the toast's types and what a repeated message does. Each case is an `Opener` button that
 * shows its toast when pressed; in the second section, press the same button twice within the 5000
 * ms to see the difference.
 */
import { pick } from '@/core/l10n/pick';
import { MvToast, type MvToastOptions } from '@/uikit/feedback/toast/mv-toast';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

/**
 * The screen comes from the `Opener` at the press. What `MvToast.show` returns goes back to it and
 * is awaited for the button's next label.
 */
const toast = (message: string, options?: MvToastOptions) => (
  <Opener open={(screen) => MvToast.show(screen, message, options)} />
);

export const entry: CatalogueEntry = {
  title: 'MvToast',
  // The messages are picked when the sections are built, not at the press.
  sections: () => [
    {
      title: 'type',
      inRow: true,
      cases: {
        info: toast(pick('已复制', 'Copied')),
        success: toast(pick('验证码发送成功', 'Verification code sent'), { type: 'success' }),
        error: toast(pick('网络连接失败，请稍后重试', 'The network failed. Try again later'), {
          type: 'error',
        }),
        warning: toast(pick('最多输入50个字', 'Maximum 50 characters'), { type: 'warning' }),
        'a long message': toast(
          pick('这条消息很长，'.repeat(12), 'This goes on for quite a while. '.repeat(8)),
        ),
        'a long address': toast(`https://morvane.example/${'0123456789'.repeat(9)}`, { type: 'error' }),
      },
    },
    {
      title: 'the same again, within 5 seconds',
      inRow: true,
      cases: {
        'changes nothing': toast(pick('第一次', 'Once'), { duration: 5000 }),
        renew: toast(pick('重新计时', 'Starts anew'), { duration: 5000, renew: true }),
        replace: toast(pick('替换', 'Takes its place'), {
          duration: 5000,
          replace: true,
          dedupeKey: 'replaced',
        }),
      },
    },
  ],
};
