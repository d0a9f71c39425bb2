import { type Cancel, clock } from '@/core/async/clock';
import './screen-keyboard.css';

const HEIGHT = 300;
/** It slides for so long, and tells its height at the end of its way. */
const SLIDE_MS = 250;
const FIELDS = 'textarea, input:not([type=checkbox], [type=radio], [type=button], [type=file])';

/**
 * A phone's keyboard, drawn over the page. It comes up for a field that takes the focus, unless that says
 * `inputmode="none"`. Its one key puts it away and leaves the focus where it is.
 */
export class ScreenKeyboard {
  private readonly frame = document.createElement('div');
  private readonly fields = new MutationObserver(() => this.follow());
  private readonly listening = new AbortController();
  private isUp = false;
  private cancel: Cancel = () => {};

  constructor(private readonly tell: (height: number) => void) {
    const { signal } = this.listening;
    this.frame.className = 'mv-frame screen-keyboard';
    this.frame.ariaHidden = 'true';
    this.frame.innerHTML = '<div><p>qwertyuiop</p><p>asdfghjkl</p><p>zxcvbnm</p><b>⌄</b></div>';
    // Not in the text above, where the page's security policy drops it.
    (this.frame.firstElementChild as HTMLElement).style.height = `${HEIGHT}px`;
    // A touch on it reaches neither the page beneath nor the field's focus.
    this.frame.addEventListener('pointerdown', (event) => event.preventDefault());
    this.frame.querySelector('b')?.addEventListener('pointerdown', () => this.slide(false));
    document.body.append(this.frame);

    this.fields.observe(document.body, { subtree: true, attributeFilter: ['inputmode'] });
    document.addEventListener('focusin', () => this.follow(), { signal });
    // The focus may only be on its way to another field.
    document.addEventListener('focusout', () => queueMicrotask(() => this.follow()), { signal });
    document.addEventListener(
      'click',
      ({ target }) => {
        if (target === document.activeElement) this.follow();
      },
      { signal },
    );
    this.follow();
  }

  remove(): void {
    this.fields.disconnect();
    this.listening.abort();
    this.cancel();
    this.frame.remove();
  }

  private follow(): void {
    const focused = document.activeElement as HTMLElement | null;
    this.slide(focused?.matches(FIELDS) === true && focused.inputMode !== 'none');
  }

  private slide(isUp: boolean): void {
    if (isUp === this.isUp) return;
    this.isUp = isUp;
    this.frame.classList.toggle('up', isUp);
    this.cancel();
    this.cancel = clock.after(SLIDE_MS, () => this.tell(isUp ? HEIGHT : 0));
  }
}
