import { type CSSProperties, type KeyboardEvent, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import styles from './live-encrypt-pin-input.module.css';

const CELLS = [0, 1, 2, 3] as const;
const LAST = CELLS.length - 1;

/** The field always holds this, so that there is something to erase: phones tell of that and of no key. */
const MARK = '·';

export interface LiveEncryptPinInputProps {
  readonly initialValue?: string;
  /** Told the digits after every change. */
  readonly onChanged: (code: string) => void;
  readonly disabled?: boolean;
  readonly style?: CSSProperties;
}

/** A room's password, a digit in each cell. One field takes them all, since the keyboard closes with each that is left. */
export function LiveEncryptPinInput({
  initialValue = '',
  onChanged,
  disabled = false,
  style,
}: LiveEncryptPinInputProps) {
  const field = useRef<HTMLInputElement>(null);
  const [digits, setDigits] = useState(() => CELLS.map((cell) => initialValue[cell] ?? ''));
  const [at, setAt] = useState(0);

  const put = (cell: number, digit: string) => {
    const next = digits.with(cell, digit);
    setDigits(next);
    onChanged(next.join(''));
  };
  const erase = () => {
    put(digits[at] || at === 0 ? at : at - 1, '');
    setAt(Math.max(at - 1, 0));
  };
  // Typed over a digit, another one takes its place.
  const type = (text: string) => {
    if (text === '') return erase();
    const digit = text.replace(/\D/g, '').at(-1);
    if (!digit) return;
    put(at, digit);
    setAt(Math.min(at + 1, LAST));
  };
  const press = (event: KeyboardEvent) => {
    const way = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    if (way === undefined && event.key !== 'Delete') return;
    event.preventDefault();
    if (way === undefined) erase();
    else setAt(Math.min(Math.max(at + way, 0), LAST));
  };
  const choose = (cell: number) => {
    setAt(cell);
    field.current?.focus();
  };

  return (
    <div className={styles.cells} style={style}>
      <input
        ref={field}
        className={styles.field}
        inputMode="numeric"
        autoComplete="off"
        aria-label={pick('四位密码', '4-digit password')}
        value={MARK}
        disabled={disabled}
        onChange={(event) => type(event.target.value)}
        onKeyDown={press}
      />
      {CELLS.map((cell) => (
        <button
          key={cell}
          type="button"
          tabIndex={-1}
          className={`${styles.cell} ${cell === at ? styles.next : ''}`}
          aria-label={pick(`第${cell + 1}位密码`, `Digit ${cell + 1}`)}
          disabled={disabled}
          onClick={() => choose(cell)}
        >
          {digits[cell]}
        </button>
      ))}
    </div>
  );
}
