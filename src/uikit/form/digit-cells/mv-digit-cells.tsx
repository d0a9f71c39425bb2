import {
  type CSSProperties,
  type KeyboardEvent,
  type MouseEvent,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { useScreen } from '@/router/use-screen';
import { bindTextField } from '../input/bind-text-field';
import { FocusNode } from '../input/focus-node';
import { TextEditingController } from '../input/text-editing-controller';
import { useTextEditing } from '../input/use-text-editing';
import { caretInCells, digitsForCells } from './digits-for-cells';
import styles from './mv-digit-cells.module.css';

export interface MvDigitCellsProps {
  readonly length: number;
  /** What a screen reader calls it. */
  readonly label: string;
  /** The digits so far. Whoever refuses a code sets it to nothing: the cells are empty then, the caret in the first. */
  readonly value: string;
  /** Told the digits after every change of the user's. */
  readonly onChanged: (digits: string) => void;
  /** Enter was pressed. */
  readonly onSubmitted?: () => void;
  /** Boxes of their own, underlined places, or one frame with lines between the cells. */
  readonly look?: 'boxes' | 'lines' | 'grid';
  /** Shows dots in place of the digits. */
  readonly isSecret?: boolean;
  /** Somebody looks at the code: nothing can be typed, and the keyboard closes. It comes back afterwards. */
  readonly busy?: boolean;
  readonly autoFocus?: boolean;
  /** A digit can be chosen and typed over. Else digits come and go at the end only. */
  readonly canTypeOver?: boolean;
  readonly autoComplete?: 'off' | 'one-time-code';
  /** For whoever wants to know of the keyboard, or to call it. */
  readonly focusNode?: FocusNode;
  /** May set `--cell-size`, `--cell-gap`, `--cell-border` and `--cell-border-active`. */
  readonly style?: CSSProperties;
}

/**
 * A code or a password, a digit in each cell. One real field lies over them, so that a code can be pasted or filled in
 * by the phone, and the keyboard stays while the cells change.
 */
export function MvDigitCells({
  length,
  label,
  value,
  onChanged,
  onSubmitted,
  look = 'boxes',
  isSecret = false,
  busy = false,
  autoFocus = false,
  canTypeOver = false,
  autoComplete = 'off',
  focusNode,
  style,
}: MvDigitCellsProps) {
  const screen = useScreen();
  const [controller] = useState(() => new TextEditingController(value));
  const [ownFocus] = useState(() => new FocusNode());
  const focus = focusNode ?? ownFocus;
  const hasFocus = useSyncExternalStore(focus.listen, () => focus.hasFocus);
  const caret = useTextEditing(controller, ({ value: { selection } }) => selection.start);
  const newest = useRef(onChanged);
  newest.current = onChanged;

  const attach = useCallback(
    (field: HTMLInputElement) => {
      const stopText = bindTextField(field, controller, {
        format: (before, after) => digitsForCells(before, after, length),
        edited: (digits) => newest.current(digits),
      });
      const stopFocus = focus.attach(field);
      return () => {
        stopText();
        stopFocus();
      };
    },
    [controller, focus, length],
  );
  useLayoutEffect(() => {
    if (controller.text !== value && !controller.isComposing) controller.text = value;
  }, [controller, value]);
  useLayoutEffect(() => {
    const place = () => {
      if (controller.isComposing) return;
      const { text, selection } = controller.value;
      const wanted = caretInCells(controller.value, length, canTypeOver);
      if (wanted.start !== selection.start || wanted.end !== selection.end)
        controller.value = { text, selection: wanted };
    };
    place();
    return controller.listen(place);
  }, [controller, length, canTypeOver]);

  useEffect(() => (autoFocus ? afterFrame(() => focus.requestFocus()) : undefined), [autoFocus, focus]);
  const wasBusy = useRef(false);
  useLayoutEffect(() => {
    if (busy) focus.unfocus();
    else if (wasBusy.current && screen.isShown) focus.requestFocus();
    wasBusy.current = busy;
  }, [busy, focus, screen]);

  const choose = (cell: number) => {
    const start = Math.max(0, Math.min(cell, value.length));
    controller.value = { text: controller.text, selection: { start, end: start } };
  };
  const tap = ({ clientX, currentTarget }: MouseEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    choose(Math.floor(((clientX - left) / width) * length));
  };
  const press = (event: KeyboardEvent) => {
    if (event.key === 'Enter') onSubmitted?.();
    if (event.key !== 'ArrowLeft' || !canTypeOver) return;
    // From a chosen digit the browser would only go to its left edge.
    event.preventDefault();
    choose(caret - 1);
  };
  const active = hasFocus && !busy ? Math.min(caret, length - 1) : -1;
  return (
    <div className={`${styles.cells} ${styles[look]}`} style={style}>
      {Array.from({ length }, (_, at) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a cell is its place.
          key={at}
          aria-hidden="true"
          className={`${styles.cell} ${at === active ? styles.active : ''}`}
        >
          {at < value.length && (isSecret ? <span className={styles.dot} /> : <span>{value[at]}</span>)}
        </span>
      ))}
      <input
        ref={attach}
        className={styles.field}
        inputMode="numeric"
        autoComplete={autoComplete}
        aria-label={label}
        disabled={busy}
        onClick={tap}
        onKeyDown={press}
      />
    </div>
  );
}
