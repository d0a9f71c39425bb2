/*
 * Shows the emoji button, the length of the description and a button that closes the input. It
 * keeps no state of its own: what is open comes from the bottom container's controller and the
 * length from the text controller, so both follow changes made elsewhere on the page.
 */
import { pick } from '@/core/l10n/pick';
import { MvChatEmojiButton } from '@/shared/chat/emoji/mv-chat-emoji-button';
import type { MvChatBottomContainerController } from '@/shared/chat/input/mv-chat-bottom-container-controller';
import { useChatBottom } from '@/shared/chat/input/use-chat-input';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './compose-accessory-bar.module.css';
import { LONGEST_DESCRIPTION } from './post-text-limits';

interface ComposeAccessoryBarProps {
  readonly input: MvChatBottomContainerController;
  readonly description: TextEditingController;
}

/** What stands on top of the keyboard while a post is written. */
export function ComposeAccessoryBar({ input, description }: ComposeAccessoryBarProps) {
  const { shows } = useChatBottom(input);
  // UTF-16 units, the measure that publishing checks too, so 😀 adds two. The number is marked only
  // above the limit, not at it.
  const length = useTextEditing(description, ({ text }) => text.length);
  return (
    <div className={styles.bar}>
      <MvChatEmojiButton
        plain
        size={w(22)}
        isPanelOpen={shows === 'emoji'}
        onTap={() => input.toggleEmojis()}
      />
      <div className={styles.count}>
        <span className={length > LONGEST_DESCRIPTION ? styles.excess : undefined}>{length}</span>/
        {LONGEST_DESCRIPTION}
      </div>
      <MvTapSurface className={styles.done} onTap={() => input.close()}>
        {pick('完成', 'Done')}
      </MvTapSurface>
    </div>
  );
}
