/*
 * Opens MvDialog in its standard and styled forms, each from an Opener that passes its screen to
 * MvDialog.show. One helper supplies the title and a default message, and a case states only what
 * differs. The exception is the message with a link, which is built by a callback and rendered by
 * a component that can itself push a screen or dismiss the dialog.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvDialog, type MvDialogOptions } from '@/uikit/feedback/dialog/mv-dialog';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import type { CatalogueEntry } from '../catalogue-entry';
import { Opener } from '../opener';

export const entry: CatalogueEntry = {
  title: 'MvDialog',
  sections: () => {
    const title = pick('删除收货地址', 'Delete this address');
    const message = pick('删除后将无法恢复，是否确认删除？', 'This cannot be undone. Delete it?');
    // The options are spread after the default message, so a case can replace it. Passing message
    // as undefined removes it, since a spread copies undefined too, whereas an empty object keeps
    // the default.
    const dialog = (options: MvDialogOptions) => (
      <Opener open={(screen) => MvDialog.show(screen, title, { message, ...options })} />
    );
    // Spread into the options as a whole: the message three times over and both button labels
    // lengthened, so that text and buttons are strained together. Only the gradient case adds a
    // variant to it.
    const long = {
      message: message.repeat(3),
      cancelText: pick('不同意并退出', 'Disagree and leave'),
      confirmText: pick('同意并继续', 'Agree and continue'),
    };
    const content = <MvTypography text={pick('自定义内容', 'Anything at all')} textAlign="center" />;
    return [
      {
        title: 'standard',
        inRow: true,
        cases: {
          'two buttons': dialog({}),
          'one button': dialog({ showCancel: false }),
          'no buttons': dialog({ showActions: false }),
          'only a title': dialog({ message: undefined }),
          'content above the message': dialog({ content }),
          'long labels': dialog(long),
          'more than fits': dialog({ message: `${message}\n`.repeat(60) }),
          'more room above': dialog({ contentPadding: { top: 40 } }),
          'a tap beside it does nothing': dialog({ barrierDismissible: false }),
        },
      },
      {
        title: 'styled',
        inRow: true,
        cases: {
          gradient: dialog({ variant: 'gradient' }),
          'gradient, long labels': dialog({ ...long, variant: 'gradient' }),
          'gradient, more than fits': dialog({ variant: 'gradient', message: `${message}\n`.repeat(60) }),
          'gradient, a message with a link': dialog({
            variant: 'gradient',
            // The builder receives the dialog's two ways of closing. Later uses the plain one,
            // while the other hands over a text, here 'read', as the outcome.
            messageBuilder: (dismiss, dismissWithText) => (
              <Agreement onLater={dismiss} onRead={() => dismissWithText(pick('已阅读', 'read'))} />
            ),
          }),
          'gradient, a plain fill': dialog({
            variant: 'gradient',
            confirmBackgroundColor: 'var(--mv-accent)',
          }),
          'gradient, buttons 100 wide': dialog({ variant: 'gradient', actionWidth: 100 }),
          mallGradient: dialog({ variant: 'mallGradient' }),
          hint: dialog({ variant: 'hint' }),
          'hint, its own measures': dialog({
            variant: 'hint',
            message: message.repeat(3),
            width: 311,
            actionHeight: 48,
            actionFontSize: 16,
            titleFontSize: 20,
            messageFontSize: 15,
            messageTextAlign: 'start',
            confirmTextColor: mvColor.textPrimary,
          }),
          'hint, a plain fill': dialog({ variant: 'hint', confirmColor: 'var(--mv-accent)' }),
        },
      },
    ];
  },
};

/** What the link opens lies above the dialog, which is still there afterwards. */
function Agreement({ onLater, onRead }: { onLater: () => void; onRead: () => void }) {
  // Hooks may only run in a component or another hook, which is why the message is a component and
  // not markup written inside the builder. The screen is read where the message is rendered, not
  // taken from the Opener that started it.
  const dialog = useScreen();
  // A span with tap handling keeps the link inline, so it flows within the sentence and wraps with
  // it.
  const link = (label: string, onTap: () => void) => (
    <span {...tapTarget({ onTap })} style={{ color: mvColor.primary }}>
      {label}
    </span>
  );
  return (
    <div style={{ textAlign: 'center' }}>
      {pick('请先阅读', 'Please read the ')}
      {link(pick('《用户协议》', 'user agreement'), () =>
        dialog.push('/workshop/catalogue?control=MvTypography'),
      )}
      <br />
      {link(pick('已阅读', 'I have read it'), onRead)} · {link(pick('以后再说', 'Later'), onLater)}
    </div>
  );
}
