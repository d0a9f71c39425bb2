import { Observable } from '@/core/async/observable';
import {
  TextEditingController,
  type TextEditingValue,
  withCaret,
} from '@/uikit/form/input/text-editing-controller';
import { mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { PagerController } from '@/uikit/pager/pager-controller';
import { flow, joinedText, type Loss, type Split } from '../../domain/thought-flow';

const TURN_MS = 240;

export interface Cards {
  readonly texts: readonly string[];
  /** The card that has the field. */
  readonly current: number;
}

/**
 * A text that is written over several cards. Every card keeps its own text; there is one field, and it holds the text of
 * the card that has the caret. When the text flows on to the next card, the field takes that card's text within the same
 * edit, so that it never loses the focus and no letter goes astray, however fast they come.
 */
export class ThoughtEditor extends Observable {
  readonly field = new TextEditingController();
  readonly pager = new PagerController();
  /** The edit that comes next is a paste. */
  isPasting = false;
  /** How much a card takes; measured with the page's own letters, once they are there. */
  split: Split = (text) => [text, ''];
  private cards: Cards = { texts: [''], current: 0 };
  private readonly carets = new Map<number, number>();
  /** The browser's own undo knows one field, but not whose text was in it. */
  private readonly past: { readonly cards: Cards; readonly caret: number }[] = [];

  constructor(private readonly lost: (loss: Loss) => void) {
    super();
    this.pager.listen(() => this.moveTo(this.pager.index));
  }

  get value(): Cards {
    return this.cards;
  }

  /** All that is written, as one text; with what an input method has not finished yet. */
  get text(): string {
    return joinedText(this.cards.texts.with(this.cards.current, this.field.text));
  }

  /** The field's rule: what an edit leaves in it. One by an input method comes here when it is finished. */
  readonly settle = (before: TextEditingValue, after: TextEditingValue): TextEditingValue => {
    const { cards, isPasting: isPaste } = this;
    const { texts, current } = cards;
    this.isPasting = false;
    if (after.text === texts[current]) return after;
    this.past.push({ cards, caret: before.selection.end });
    const place = { card: current, caret: after.selection.end };
    const flowed = flow({ texts, place, written: after.text, isPaste }, this.split);
    this.show({ texts: flowed.texts, current: flowed.place.card });
    for (const loss of flowed.losses) this.lost(loss);
    const text = this.textOf(flowed.place.card);
    return flowed.place.card === current && text === after.text ? after : withCaret(text, flowed.place.caret);
  };

  /** Writes at the caret, by the same rules as the keyboard. */
  insert(piece: string): void {
    this.field.endComposition();
    const before = this.field.value;
    this.field.insert(piece);
    this.field.value = this.settle(before, this.field.value);
  }

  undo(): void {
    this.field.endComposition();
    const last = this.past.pop();
    if (!last) return;
    this.show(last.cards);
    this.field.value = withCaret(this.textOf(last.cards.current), last.caret);
  }

  /** The card's text goes with it; the others keep theirs. */
  deleteCurrent(): void {
    this.field.endComposition();
    this.past.length = 0;
    const { texts, current } = this.cards;
    this.drop(current, Math.min(current, texts.length - 2));
  }

  /** Beyond the beginning of a card's text lies the end of the one before, and so on. Answers whether the caret went there. */
  step(way: 1 | -1): boolean {
    const { texts, current } = this.cards;
    const { start, end } = this.field.value.selection;
    const edge = way > 0 ? this.field.text.length : 0;
    const text = texts[current + way];
    if (text === undefined || start !== edge || end !== edge) return false;
    this.carets.set(current + way, way > 0 ? 0 : text.length);
    void this.pager.animateTo(current + way, TURN_MS, mvMotion.decelerate);
    return true;
  }

  /** Who deletes on over the edge goes on with the card before. One that is empty by then was only begun by the way. */
  stepBackDeleting(): boolean {
    const { current } = this.cards;
    if (current === 0 || this.field.text !== '') return this.step(-1);
    this.drop(current, current - 1);
    return true;
  }

  private drop(card: number, next: number): void {
    this.carets.clear();
    this.cards = { texts: this.cards.texts.toSpliced(card, 1), current: next };
    this.pager.jumpTo(next);
    this.show(this.cards);
    this.field.text = this.textOf(next);
  }

  /** The pages have turned, and the field goes with them. */
  private moveTo(card: number): void {
    if (card === this.cards.current) return;
    this.field.endComposition();
    // What was composed may have flowed on, and the field with it.
    if (card === this.cards.current) return;
    this.carets.set(this.cards.current, this.field.value.selection.end);
    this.show({ ...this.cards, current: card });
    const text = this.textOf(card);
    this.field.value = withCaret(text, Math.min(this.carets.get(card) ?? text.length, text.length));
  }

  private textOf(card: number): string {
    return this.cards.texts[card] ?? '';
  }

  private show(cards: Cards): void {
    this.cards = cards;
    if (cards.current !== this.pager.index)
      void this.pager.animateTo(cards.current, TURN_MS, mvMotion.decelerate);
    this.tellAll();
  }
}
