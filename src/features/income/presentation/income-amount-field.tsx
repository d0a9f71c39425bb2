import type { ReactNode } from 'react';
import { EditableText, type EditableTextProps } from '@/uikit/form/input/editable-text';
import { allowCharacters, type InputFormatter } from '@/uikit/form/input/input-formatters';
import { withCaret } from '@/uikit/form/input/text-editing-controller';
import styles from './income-amount-field.module.css';

export interface IncomeAmountFieldProps
  extends Pick<EditableTextProps, 'controller' | 'focusNode' | 'onChanged' | 'keyboardType'> {
  readonly label: string;
  /** What of these digits may stand in the field, or another amount in their place. */
  readonly accept: (text: string) => string;
  readonly isLocked?: boolean;
  /** Beneath the field. */
  readonly children?: ReactNode;
}

/** A sum in yuan, in large digits. */
export function IncomeAmountField({
  label,
  accept,
  keyboardType = 'numeric',
  isLocked = false,
  children,
  ...field
}: IncomeAmountFieldProps) {
  const cut: InputFormatter = (_, after) => {
    const text = accept(after.text);
    // What is cut at its end leaves the caret alone; another amount takes it along.
    const caret = after.text.startsWith(text) ? Math.min(after.selection.end, text.length) : text.length;
    return text === after.text ? after : withCaret(text, caret);
  };
  const digits = allowCharacters(keyboardType === 'decimal' ? /[\d.]/ : /\d/);
  return (
    <div inert={isLocked}>
      {/* biome-ignore lint/a11y/noLabelWithoutControl: the field is in it. */}
      <label className={styles.label}>
        {label}
        <span className={styles.amount}>
          ￥
          <EditableText {...field} keyboardType={keyboardType} inputFormatters={[digits, cut]} />
        </span>
      </label>
      {children}
    </div>
  );
}
