/*
 * Holds a pasted text in its own box and hands it, trimmed, to the caller when the user asks for
 * it to be recognized. It knows nothing of the form: the caller parses the text and fills the
 * fields. The reading lasts until the caller's promise ends.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import styles from './pasted-address.module.css';

/** Takes a whole address as somebody has sent it. `onRead` ends when the form is filled from it. */
export function PastedAddress({ onRead }: { onRead: (text: string) => Promise<void> }) {
  const [pasted] = useState(() => new TextEditingController());
  const [isReading, read] = useOneAtATime(async () => {
    const text = pasted.text.trim();
    // A blank text isn't handed on, so the form stays as it was. The await keeps the button
    // loading until the region has been looked up too, not just until the name and the number are
    // filled in.
    if (text) await onRead(text);
  });
  return (
    <section className={styles.card}>
      <h2>{pick('智能识别', 'Smart recognition')}</h2>
      <MvInput
        controller={pasted}
        placeholder={pick(
          '粘贴收货信息到此处，将自动识别姓名/电话/地址',
          'Paste shipping info here; name, phone and address will be detected',
        )}
        minLines={5}
        maxLines={6}
      />
      <div className={styles.acts}>
        <MvButton
          variant="outline"
          size="small"
          label={pick('清空', 'Clear')}
          onPressed={() => {
            // Empties only this box. What was already read from it stays in the form.
            pasted.text = '';
          }}
        />
        <MvButton
          variant="outline"
          size="small"
          label={pick('识别', 'Recognize')}
          loading={isReading}
          onPressed={() => void read()}
        />
      </div>
    </section>
  );
}
