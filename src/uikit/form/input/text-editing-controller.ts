import { Observable } from '@/core/async/observable';

/**
 * The text of a field as code sees it: pages read it and set it, emoji panels write at its caret. It is there before
 * the field and after it.
 *
 * While an input method composes, the text holds what it has so far, which no filter or limit has seen yet. A change
 * by code, or a tap elsewhere, ends the composition first, so nothing is lost or written twice.
 */
export interface TextSelection {
  readonly start: number;
  /** Where the caret is when nothing is selected, like `start`. */
  readonly end: number;
}

export interface TextEditingValue {
  readonly text: string;
  readonly selection: TextSelection;
}

export class TextEditingController extends Observable {
  private current: TextEditingValue;
  private stopComposing: (() => void) | null = null;

  constructor(text = '') {
    super();
    this.current = withCaret(text, text.length);
  }

  get value(): TextEditingValue {
    return this.current;
  }

  set value(next: TextEditingValue) {
    this.endComposition();
    this.take(next);
  }

  get text(): string {
    return this.current.text;
  }

  /** Puts the caret at the end. */
  set text(text: string) {
    this.value = withCaret(text, text.length);
  }

  get isComposing(): boolean {
    return this.stopComposing !== null;
  }

  /** Writes over what is selected, or at the caret. */
  insert(piece: string): void {
    this.endComposition();
    const { text, selection } = this.current;
    const before = text.slice(0, selection.start) + piece;
    this.take(withCaret(before + text.slice(selection.end), before.length));
  }

  /** What has been composed so far stays. */
  endComposition(): void {
    this.stopComposing?.();
  }

  /** For the field: what it holds now. */
  take(next: TextEditingValue): void {
    const { text, selection } = this.current;
    const { start, end } = next.selection;
    if (next.text === text && start === selection.start && end === selection.end) return;
    this.current = next;
    this.tellAll();
  }

  /** For the field: an input method is at work, and so it is stopped; or it has ended. */
  compose(stop: (() => void) | null): void {
    this.stopComposing = stop;
    this.tellAll();
  }
}

export function withCaret(text: string, at: number): TextEditingValue {
  return { text, selection: { start: at, end: at } };
}
