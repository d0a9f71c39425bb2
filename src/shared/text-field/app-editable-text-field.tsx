import { type CSSProperties, type MouseEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { EditableText, type EditableTextProps } from '@/uikit/form/input/editable-text';
import { FocusNode } from '@/uikit/form/input/focus-node';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import styles from './app-editable-text-field.module.css';
import { keepCaretInView } from './keep-caret-in-view';

export interface AppEditableTextFieldProps
  extends Pick<
    EditableTextProps,
    | 'keyboardType'
    | 'textInputAction'
    | 'inputFormatters'
    | 'maxLength'
    | 'minLines'
    | 'textAlignVertical'
    | 'style'
    | 'onChanged'
    | 'onSubmitted'
    | 'suppressKeyboard'
  > {
  readonly controller: TextEditingController;
  /** Without it the field keeps its focus to itself. */
  readonly focusNode?: FocusNode | undefined;
  /** Shown as long as nothing is written. */
  readonly hintText?: string | undefined;
  /** Stands in its place. */
  readonly hint?: ReactNode;
  /** Like the text unless given. */
  readonly hintStyle?: CSSProperties | undefined;
  readonly textAlign?: 'start' | 'center' | 'right' | undefined;
  /** Null for as many as there are. */
  readonly maxLines?: number | null | undefined;
  /** As high as what it stands in. */
  readonly expands?: boolean | undefined;
  readonly enabled?: boolean | undefined;
  readonly readOnly?: boolean | undefined;
  readonly obscured?: boolean | undefined;
  readonly contentPadding?: CSSProperties['padding'];
  /** The room around the field that stays in view with it. */
  readonly scrollInsets?: CSSProperties['scrollMargin'];
  readonly cursorColor?: string | undefined;
}

const hintPlaces = { top: 'start', center: 'center', bottom: 'end' } as const;

/** The app's text field: a text to edit and no frame, which is the caller's. */
export function AppEditableTextField({
  controller,
  focusNode,
  hintText,
  hint,
  hintStyle,
  style,
  textAlign = 'start',
  minLines,
  maxLines = 1,
  textAlignVertical = maxLines === 1 ? 'center' : 'top',
  expands = false,
  enabled = true,
  readOnly = false,
  obscured,
  contentPadding,
  scrollInsets = 20,
  cursorColor,
  ...editing
}: AppEditableTextFieldProps) {
  const [ownFocus] = useState(() => new FocusNode());
  const focus = focusNode ?? ownFocus;
  const box = useRef<HTMLDivElement>(null);
  const isEmpty = useTextEditing(controller, ({ text }) => text === '');
  const scrolls = expands || maxLines !== 1;
  const isEditable = enabled && !readOnly;

  // A browser keeps the caret in view while somebody types, but not when code writes.
  useEffect(() => {
    if (!scrolls) return;
    return controller.listen(() => afterFrame(() => showEnd(box.current, controller)));
  }, [controller, scrolls]);

  useEffect(() => {
    const field = box.current?.querySelector('textarea');
    return expands && field ? keepCaretInView(field) : undefined;
  }, [expands]);

  /** The room around the text belongs to the field too. */
  const press = (event: MouseEvent) => {
    if (!isEditable || (event.target as Element).matches('input, textarea')) return;
    event.preventDefault();
    focus.requestFocus();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the field inside is what a keyboard reaches.
    <div
      ref={box}
      data-editor=""
      className={expands ? `${styles.field} ${styles.expanded}` : styles.field}
      style={
        {
          padding: contentPadding,
          textAlign,
          pointerEvents: enabled ? undefined : 'none',
          '--scroll-insets': typeof scrollInsets === 'number' ? `${scrollInsets}px` : scrollInsets,
          '--mv-input-cursor': cursorColor,
        } as CSSProperties
      }
      onMouseDown={press}
    >
      <EditableText
        {...editing}
        controller={controller}
        focusNode={focus}
        style={style}
        placeholder={hint ? undefined : hintText}
        placeholderStyle={hintStyle}
        textAlignVertical={textAlignVertical}
        minLines={minLines ?? (maxLines === null ? 1 : undefined)}
        maxLines={maxLines ?? Number.POSITIVE_INFINITY}
        readOnly={!isEditable}
        obscureText={obscured}
      />
      {hint && isEmpty && (
        <div className={styles.hint} style={{ alignContent: hintPlaces[textAlignVertical] }}>
          {hint}
        </div>
      )}
    </div>
  );
}

function showEnd(box: HTMLElement | null, { text, value }: TextEditingController): void {
  const field = box?.querySelector('textarea');
  if (!field || value.selection.end < text.length || document.activeElement !== field) return;
  field.scrollTop = field.scrollHeight;
}
