import { type CSSProperties, type MouseEvent, type ReactNode, useState } from 'react';
import type { Length } from '@/uikit/foundation/length';
import { mvSpace } from '@/uikit/foundation/theme/mv-theme';
import { EditableText, type EditableTextProps } from './editable-text';
import { FocusNode } from './focus-node';
import styles from './mv-input.module.css';
import { TextEditingController } from './text-editing-controller';
import { useTextEditing } from './use-text-editing';

type SlotSize = Pick<CSSProperties, 'minWidth' | 'minHeight' | 'maxWidth' | 'maxHeight'>;

const ROOMY: SlotSize = { minWidth: mvSpace.space48, minHeight: mvSpace.space48 };

/** What a page may say against the look of every input. Several fields share a look by spreading it. */
export interface MvInputVisualStyle {
  readonly textStyle?: CSSProperties | undefined;
  readonly placeholderStyle?: CSSProperties | undefined;
  readonly fillColor?: string | undefined;
  readonly borderRadius?: Length | undefined;
  readonly contentPadding?: Length | undefined;
  readonly borderColor?: string | undefined;
  readonly focusedBorderColor?: string | undefined;
  readonly cursorColor?: string | undefined;
}

export interface MvInputProps
  extends MvInputVisualStyle,
    Omit<EditableTextProps, 'controller' | 'focusNode' | 'style'> {
  /** Without them the input keeps its text and its focus to itself. */
  readonly controller?: TextEditingController | undefined;
  readonly focusNode?: FocusNode | undefined;
  readonly prefix?: ReactNode;
  readonly suffix?: ReactNode;
  /** Else each is at least 48 × 48. */
  readonly prefixConstraints?: SlotSize | undefined;
  readonly suffixConstraints?: SlotSize | undefined;
  readonly hasError?: boolean | undefined;
  readonly showBorder?: boolean | undefined;
  /** Stands in the place of the count that a `maxLength` brings; the empty text hides it. */
  readonly counterText?: string | undefined;
  readonly counterStyle?: CSSProperties | undefined;
  /** Whether a tap anywhere else closes the keyboard, as it does for every field of the app. */
  readonly unfocusOnTapOutside?: boolean | undefined;
}

/** A text input in its box. It fills the height that a flex or grid parent gives it. */
export function MvInput({
  textStyle,
  placeholderStyle,
  fillColor,
  borderRadius,
  contentPadding,
  borderColor,
  focusedBorderColor,
  cursorColor,
  prefix,
  suffix,
  prefixConstraints = ROOMY,
  suffixConstraints = ROOMY,
  hasError = false,
  showBorder = true,
  counterText,
  counterStyle,
  unfocusOnTapOutside = true,
  ...text
}: MvInputProps) {
  const [own] = useState(() => ({ controller: new TextEditingController(), focusNode: new FocusNode() }));
  const { controller = own.controller, focusNode = own.focusNode, maxLength, maxLines = 1, readOnly } = text;

  /** All of the box belongs to the field, except for what answers its own taps. */
  const press = (event: MouseEvent) => {
    if (readOnly || event.defaultPrevented || (event.target as Element).matches('input, textarea')) return;
    event.preventDefault();
    focusNode.requestFocus();
  };

  const counter =
    counterText ?? (maxLength !== undefined && <Count controller={controller} maxLength={maxLength} />);
  const classes = [
    styles.input,
    maxLines === 1 ? styles.line : styles.lines,
    showBorder && styles.bordered,
    hasError && styles.error,
  ];
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the field inside is what a keyboard reaches.
    <div
      data-editor=""
      data-keeps-focus={unfocusOnTapOutside ? undefined : ''}
      className={classes.filter(Boolean).join(' ')}
      style={
        {
          background: fillColor,
          borderRadius,
          padding: contentPadding,
          '--outline': borderColor,
          '--focused-outline': focusedBorderColor,
          '--mv-input-cursor': cursorColor,
        } as CSSProperties
      }
      onMouseDown={press}
    >
      {prefix && (
        <div className={styles.slot} style={prefixConstraints}>
          {prefix}
        </div>
      )}
      <EditableText
        {...text}
        controller={controller}
        focusNode={focusNode}
        style={textStyle}
        placeholderStyle={{ color: 'var(--mv-input-placeholder)', ...placeholderStyle }}
      />
      {suffix && (
        <div className={styles.slot} style={suffixConstraints}>
          {suffix}
        </div>
      )}
      {counter && (
        <div className={styles.counter} style={counterStyle}>
          {counter}
        </div>
      )}
    </div>
  );
}

/** What an input method has not finished yet doesn't count beyond the limit, since it may become shorter. */
function Count({ controller, maxLength }: { controller: TextEditingController; maxLength: number }) {
  const length = useTextEditing(controller, ({ text, isComposing }) =>
    isComposing ? Math.min(text.length, maxLength) : text.length,
  );
  return `${length}/${maxLength}`;
}
