import { Observable } from '@/core/async/observable';

/** The focus of a field as code sees it. Wanted before the field is there, it comes with it. */
export class FocusNode extends Observable {
  private field: HTMLElement | null = null;
  private isWanted = false;
  private had = false;

  get hasFocus(): boolean {
    return this.field !== null && document.activeElement === this.field;
  }

  /** Brings the keyboard up too, again if the user has closed it. */
  requestFocus(): void {
    this.isWanted = this.field === null;
    this.field?.focus();
  }

  unfocus(): void {
    this.isWanted = false;
    this.field?.blur();
  }

  /** For the field. Answers how to leave it. */
  attach(field: HTMLElement): () => void {
    this.field = field;
    if (this.isWanted) this.requestFocus();
    const changed = () => queueMicrotask(() => this.tell());
    changed();
    field.addEventListener('focus', changed);
    field.addEventListener('blur', changed);
    return () => {
      field.removeEventListener('focus', changed);
      field.removeEventListener('blur', changed);
      if (this.field === field) this.field = null;
      changed();
    };
  }

  /** Focus that goes and comes back at once, as at the end of a composition, is no change. */
  private tell(): void {
    if (this.hasFocus === this.had) return;
    this.had = this.hasFocus;
    this.tellAll();
  }
}
