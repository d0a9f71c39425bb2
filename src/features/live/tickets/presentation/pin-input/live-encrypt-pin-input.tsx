import { type CSSProperties, type KeyboardEvent, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import styles from './live-encrypt-pin-input.module.css';

const CELLS = [0, 1, 2, 3] as const;

export interface LiveEncryptPinInputProps {
  readonly initialValue?: string;
  /** Told the digits after every change. */
  readonly onChanged: (code: string) => void;
  readonly disabled?: boolean;
  readonly style?: CSSProperties;
}

/** A room's password, a digit in each cell. */
export function LiveEncryptPinInput({
  initialValue = '',
  onChanged,
  disabled = false,
  style,
}: LiveEncryptPinInputProps) {
  const cells = useRef<(HTMLInputElement | null)[]>([]);
  const [digits, setDigits] = useState(() => CELLS.map((at) => initialValue[at] ?? ''));

  const put = (at: number, digit: string) => {
    const next = digits.with(at, digit);
    setDigits(next);
    onChanged(next.join(''));
  };
  const focus = (at: number) => cells.current[Math.min(Math.max(at, 0), CELLS.length - 1)]?.focus();

  // Typed over a digit, another one takes its place.
  const type = (at: number, text: string) => {
    const digit = text.replace(/\D/g, '').at(-1) ?? '';
    put(at, digit);
    focus(digit ? at + 1 : at - 1);
  };
  const press = (at: number, event: KeyboardEvent) => {
    if ((event.key !== 'Backspace' && event.key !== 'Delete') || digits[at]) return;
    event.preventDefault();
    if (at > 0 && digits[at - 1]) put(at - 1, '');
    focus(at - 1);
  };

  return (
    <div className={styles.cells} style={style}>
      {CELLS.map((at) => (
        <input
          key={at}
          ref={(cell) => {
            cells.current[at] = cell;
          }}
          className={styles.cell}
          inputMode="numeric"
          autoComplete="off"
          aria-label={pick(`第${at + 1}位密码`, `Digit ${at + 1}`)}
          value={digits[at]}
          disabled={disabled}
          onChange={(event) => type(at, event.target.value)}
          onKeyDown={(event) => press(at, event)}
          onFocus={(event) => event.target.select()}
        />
      ))}
    </div>
  );
}
