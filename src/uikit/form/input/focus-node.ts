/** The focus of a field as code sees it. Wanted before the field is there, it comes with it. */
export class FocusNode {
  private field: HTMLElement | null = null;
  private isWanted = false;
  private had = false;
  private readonly listeners = new Set<() => void>();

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

  readonly listen = (tell: () => void): (() => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };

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
    for (const tell of [...this.listeners]) tell();
  }
}
