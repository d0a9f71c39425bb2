/*
 * Lays out one input line with an optional prefix and suffix, and the error beneath it. It keeps
 * no state: text, focus and error live in the LoginField, and each edit is reported to
 * field.changed, which clears the error and the last sign-in failure.
 */
import type { ReactNode } from 'react';
import { EditableText, type EditableTextProps } from '@/uikit/form/input/editable-text';
import styles from './auth-text-field.module.css';
import type { LoginField } from './use-login-field';

export interface AuthTextFieldProps
  extends Pick<EditableTextProps, 'keyboardType' | 'inputFormatters' | 'obscureText' | 'textInputAction'> {
  /**
   * Brings its own controller and focus node, which the input is bound to, so code that holds the
   * same field can read, fill or focus it from outside.
   */
  readonly field: LoginField;
  readonly hint: string;
  readonly prefix?: ReactNode;
  readonly suffix?: ReactNode;
  /** The keyboard's action key. */
  readonly onEditingComplete: () => void;
}

/** A line to write on, and beneath it what is wrong with what was written. */
export function AuthTextField({
  field,
  hint,
  prefix,
  suffix,
  onEditingComplete,
  ...editing
}: AuthTextFieldProps) {
  return (
    <div>
      <div className={styles.line}>
        {prefix}
        <EditableText
          {...editing}
          controller={field.controller}
          focusNode={field.focusNode}
          placeholder={hint}
          placeholderStyle={{ color: 'var(--mv-input-placeholder)' }}
          onChanged={field.changed}
          onSubmitted={onEditingComplete}
        />
        {suffix}
      </div>
      {field.error && (
        <p className={styles.error} role="alert">
          {field.error}
        </p>
      )}
    </div>
  );
}
