/*
 * Asks for the bio in a dialog with a text field of several lines. The controller is made for each
 * call and read once the dialog has closed, so the text needs no React state.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';

const MOST_CHARACTERS = 50;

/** Ends with the new words, or with null when the user leaves them as they are. */
export async function editSignature(screen: ScreenContext, before: string): Promise<string | null> {
  const controller = new TextEditingController(before);
  const isWanted = await MvDialog.show(screen, pick('个性签名', 'Bio'), {
    content: (
      <MvInput
        controller={controller}
        placeholder={pick('请填写', 'Please fill in')}
        minLines={3}
        maxLines={4}
        maxLength={MOST_CHARACTERS}
      />
    ),
  });
  // An empty string is an answer of its own and clears the bio; only null means that nothing was
  // decided. Callers must not treat the two alike.
  return isWanted ? controller.text.trim() : null;
}
