import {
  type CSSProperties,
  type HTMLAttributes,
  type KeyboardEvent,
  useCallback,
  useEffect,
  useRef,
} from 'react';
import { bindTextField } from './bind-text-field';
import styles from './editable-text.module.css';
import type { FocusNode } from './focus-node';
import { type InputFormatter, limitLength } from './input-formatters';
import type { TextEditingController } from './text-editing-controller';

export interface EditableTextProps {
  readonly controller: TextEditingController;
  readonly focusNode: FocusNode;
  readonly placeholder?: string | undefined;
  readonly placeholderStyle?: CSSProperties | undefined;
  /** Where the placeholder stands in a field that is higher; else in the middle of one line and above several. */
  readonly textAlignVertical?: 'top' | 'center' | 'bottom' | undefined;
  readonly style?: CSSProperties | undefined;
  /** Grows from the first to the second with what it holds; without the first it always has the height of the second. */
  readonly minLines?: number | undefined;
  readonly maxLines?: number | undefined;
  readonly keyboardType?: Exclude<HTMLAttributes<HTMLElement>['inputMode'], 'none'>;
  /** What the keyboard's action key says. In a field of several lines it then submits, and no longer begins a line. */
  readonly textInputAction?: HTMLAttributes<HTMLElement>['enterKeyHint'];
  readonly obscureText?: boolean | undefined;
  /** Only shows its text: it takes no focus, and a tap belongs to whatever it stands in. */
  readonly readOnly?: boolean | undefined;
  /** Keeps the keyboard down and the caret where it is, for as long as an emoji panel stands in its place. */
  readonly suppressKeyboard?: boolean | undefined;
  /** Another number brings the keyboard up again, if the field has the focus. */
  readonly keyboardRequestToken?: number | undefined;
  /** Whether a long press offers to copy and paste. */
  readonly enableContextMenu?: boolean | undefined;
  readonly inputFormatters?: readonly InputFormatter[] | undefined;
  /** Counted as `length` counts. */
  readonly maxLength?: number | undefined;
  /** At every edit of the user's, also while an input method composes. */
  readonly onChanged?: ((text: string) => void) | undefined;
  /** The keyboard's action key. The keyboard has closed by then, unless there is more to write. */
  readonly onSubmitted?: ((text: string) => void) | undefined;
}

/** Actions after which the user writes on. */
const GOES_ON: EditableTextProps['textInputAction'][] = ['next', 'previous', 'send'];

/** A text that can be edited, and nothing around it. */
export function EditableText({
  controller,
  focusNode,
  placeholder,
  placeholderStyle,
  style,
  maxLines = 1,
  minLines = maxLines,
  textAlignVertical = maxLines === 1 ? 'center' : 'top',
  keyboardType = 'text',
  textInputAction,
  obscureText = false,
  readOnly = false,
  suppressKeyboard = false,
  keyboardRequestToken,
  enableContextMenu = true,
  inputFormatters = [],
  maxLength,
  onChanged,
  onSubmitted,
}: EditableTextProps) {
  const isMultiline = maxLines !== 1;
  const formatters = maxLength === undefined ? inputFormatters : [...inputFormatters, limitLength(maxLength)];
  const rules = useRef({ formatters, onChanged });
  rules.current = { formatters, onChanged };
  const attach = useCallback(
    (field: HTMLInputElement | HTMLTextAreaElement | null) => {
      if (!field) return;
      const stopText = bindTextField(field, controller, {
        format: (before, after) =>
          rules.current.formatters.reduce((edited, format) => format(before, edited), after),
        edited: (text) => rules.current.onChanged?.(text),
      });
      const stopFocus = focusNode.attach(field);
      return () => {
        stopText();
        stopFocus();
      };
    },
    [controller, focusNode],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new token is the wish for the keyboard.
  useEffect(() => {
    if (focusNode.hasFocus) focusNode.requestFocus();
  }, [focusNode, keyboardRequestToken]);

  const submits = !isMultiline || (textInputAction !== undefined && textInputAction !== 'enter');
  const press = (event: KeyboardEvent) => {
    // An input method that takes the key for itself says 229.
    if (event.key !== 'Enter' || event.keyCode === 229 || event.shiftKey || !submits) return;
    event.preventDefault();
    controller.endComposition();
    if (!GOES_ON.includes(textInputAction)) focusNode.unfocus();
    onSubmitted?.(controller.text);
  };

  const native = {
    ref: attach,
    className: styles.field,
    style: { ...style, '--min-lines': minLines, '--max-lines': maxLines },
    placeholder,
    disabled: readOnly,
    inputMode: suppressKeyboard ? 'none' : keyboardType,
    enterKeyHint: textInputAction,
    autoComplete: 'off',
    spellCheck: false,
    onKeyDown: press,
    onContextMenu: enableContextMenu
      ? undefined
      : (event: { preventDefault(): void }) => event.preventDefault(),
  } as const;
  return (
    <div className={styles.text}>
      {isMultiline ? (
        <textarea {...native} rows={minLines} />
      ) : (
        <input {...native} type={obscureText ? 'password' : 'text'} />
      )}
      {placeholder && (
        <div
          className={`${styles.placeholder} ${styles[textAlignVertical]}`}
          style={style}
          aria-hidden="true"
        >
          <span
            style={{ ...placeholderStyle, WebkitLineClamp: Number.isFinite(maxLines) ? maxLines : undefined }}
          >
            {placeholder}
          </span>
        </div>
      )}
    </div>
  );
}
