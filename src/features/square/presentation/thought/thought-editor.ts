import { TextEditingController, type TextEditingValue, withCaret } from '@/uikit/form/input/text-editing-controller';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { PagerController } from '@/uikit/pager/pager-controller';
import { flow, joinedText, type Loss, type Place, type Split } from '../../domain/thought-flow';

const TURN_MS = 240;

interface Moment extends Place {
  readonly texts: readonly string[];
}

/**
 * A text that is written over several cards. Every card keeps its own text; there is one field, and it holds the text of
 * the card that has the caret. When the text flows on to the next card, the field takes that card's text within the same
 * edit, so that it never loses the focus and no letter goes astray, however fast they come.
 */
export class ThoughtEditor {
  readonly field = new TextEditingController();
  readonly pager = new PagerController();
  /** The next edit is a paste. */
  isPasting = false;
  /** Measures with the page's own letters, once it is there. */
  split: Split = (text) => [text, ''];
  private now: readonly string[] = [''];
  private card = 0;
  private readonly carets = new Map<number, number>();
  /** The browser's own undo knows one field, and not whose text was in it. */
  private readonly past: Moment[] = [];
  private readonly listeners = new Set<() => void>();

  constructor(private readonly lost: (loss: Loss) => void) {
    this.pager.listen(() => this.moveTo(this.pager.index));
  }

  /** The texts of the cards, another list with every change. */
  get texts(): readonly string[] {
    return this.now;
  }

  /** The card that has the field. */
  get current(): number {
    return this.card;
  }

  get text(): string {
    return joinedText(this.now);
  }

  readonly listen = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

  /** The field's rule: what an edit leaves in it. An input method's comes here when it is finished. */
  readonly settle = (before: TextEditingValue, after: TextEditingValue): TextEditingValue => {
    const { card, isPasting } = this;
    this.isPasting = false;
    if (after.text === this.now[card]) return after;
    this.past.push({ texts: this.now, card, caret: before.selection.end });
    const edit = {
      texts: this.now,
      place: { card, caret: after.selection.end },
      written: after.text,
      isPaste: isPasting,
    };
    const { texts, place, losses } = flow(edit, this.split);
    for (const loss of losses) this.lost(loss);
    this.show(texts, place.card);
    const text = texts[place.card] ?? '';
    return place.card === card && text === after.text ? after : withCaret(text, place.caret);
  };

  /** Writes at the caret, by the same rules as the keyboard. */
  insert(piece: string): void {
    const before = this.field.value;
    this.field.insert(piece);
    this.isPasting = false;
    this.field.value = this.settle(before, this.field.value);
  }

  undo(): void {
    this.field.endComposition();
    const last = this.past.pop();
    if (!last) return;
    this.show(last.texts, last.card);
    this.field.value = withCaret(last.texts[last.card] ?? '', last.caret);
  }

  /** Its text goes with it; what follows stays on its cards. */
  deleteCurrent(): void {
    this.field.endComposition();
    const texts = this.now.toSpliced(this.card, 1);
    this.carets.clear();
    this.past.length = 0;
    this.card = Math.min(this.card, texts.length - 1);
    this.pager.jumpTo(this.card);
    this.show(texts, this.card);
    this.field.text = texts[this.card] ?? '';
  }

  /** The pages have turned, and the field goes with them. */
  private moveTo(card: number): void {
    if (card === this.card) return;
    this.field.endComposition();
    // What was composed may have flowed on, and the field with it.
    if (card === this.card) return;
    this.carets.set(this.card, this.field.value.selection.end);
    const text = this.now[card] ?? '';
    this.show(this.now, card);
    this.field.value = withCaret(text, Math.min(this.carets.get(card) ?? text.length, text.length));
  }

  private show(texts: readonly string[], card: number): void {
    this.now = texts === this.now ? [...texts] : texts;
    this.card = card;
    if (card !== this.pager.index) void this.pager.animateTo(card, TURN_MS, mvMotion.decelerate);
    for (const tell of [...this.listeners]) tell();
  }
}
