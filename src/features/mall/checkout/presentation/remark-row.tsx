/*
 * Shows the buyer's note in a row and has it edited in a bottom sheet. A tap opens the editor on
 * the current note. OK closes the sheet with the trimmed text, which goes to `onChanged`; until
 * then the draft lives in the editor's controller, and the caller hears nothing of it.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { characterCount, limitCharacters } from '@/uikit/form/input/input-formatters';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { CheckoutRow } from './checkout-row';
import styles from './remark-row.module.css';

const MOST_LETTERS = 100;
/**
 * Built once, so that the input gets the same array on each render.
 */
const limits = [limitCharacters(MOST_LETTERS)];

export interface RemarkRowProps {
  readonly remark: string;
  readonly onChanged: (remark: string) => void;
}

/** What the buyer tells the shop. */
export function RemarkRow({ remark, onChanged }: RemarkRowProps) {
  const screen = useScreen();
  const edit = async () => {
    const text = await showMallRemarkEditSheet(screen, remark);
    // An empty text is an answer as well and clears the note, so the check is for undefined and
    // not for falsy.
    if (text !== undefined) onChanged(text);
  };
  return (
    <CheckoutRow
      label={pick('备注', 'Note')}
      value={remark.trim() || pick('与商家协商一致后留言', 'Leave a note agreed with the seller')}
      onTap={() => void edit()}
    />
  );
}

/** Ends with nothing when it was closed without an answer. */
const showMallRemarkEditSheet = (screen: ScreenContext, remark: string) =>
  MvBottomSheet.show<string>(screen, <RemarkEditor remark={remark} />, { title: pick('备注', 'Note') });

function RemarkEditor({ remark }: { remark: string }) {
  const sheet = useScreen();
  // Made on the first render only. A new controller on each render would start from `remark` again
  // and lose what was typed.
  const [controller] = useState(() => new TextEditingController(remark));
  const [focusNode] = useState(() => new FocusNode());
  useEffect(() => focusNode.requestFocus(), [focusNode]);
  // Should the controller hold more than the limit, the counter stops there: 104 characters show
  // as 100/100.
  const count = useTextEditing(controller, ({ text }) => Math.min(characterCount(text), MOST_LETTERS));
  return (
    <>
      <div className={styles.field}>
        <MvInput
          controller={controller}
          focusNode={focusNode}
          placeholder={pick('展开说说对商品的想法吧...', 'Tell us what you think about this product...')}
          minLines={5}
          maxLines={8}
          inputFormatters={limits}
          counterText={`${count}/${MOST_LETTERS}`}
        />
      </div>
      <MainActBar label={pick('确定', 'OK')} onPressed={() => sheet.close(controller.text.trim())} />
    </>
  );
}
