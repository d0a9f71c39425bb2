import { type Cancel, clock } from '@/core/async/clock';
import { Observable } from '@/core/async/observable';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import type { ChatEmojiItem } from '../emoji/chat-emoji-catalog';
import type { KeyboardService } from './keyboard-service';

/** The panels that may stand in the keyboard's place. */
export type MvChatBottomPanelType = 'emoji' | 'more';

export interface MvChatBottom {
  /** What stands beneath the input. */
  readonly shows: 'nothing' | 'keyboard' | MvChatBottomPanelType;
  /** How much room that takes, in pixels. */
  readonly height: number;
}

/** After that no keyboard is on its way any more. */
const KEYBOARD_COMES_MS = 600;

/**
 * The input of a chat: its text, its focus, and what stands beneath it. A panel takes the keyboard's place without a
 * jump and leaves the caret where it is; the keyboard takes the panel's place the same way.
 *
 * What is below follows both from what code wants (`showKeyboard`, `showPanel`, `close`) and from what the user does:
 * the field takes or loses the focus, the keyboard's own key puts it away.
 */
export class MvChatBottomContainerController extends Observable {
  private now: MvChatBottom = { shows: 'nothing', height: 0 };
  /** The room that is kept for a keyboard on its way. */
  private held = 0;
  private stopExpecting: Cancel | null = null;
  private wantsFocus = false;

  constructor(
    private readonly keyboard: Pick<KeyboardService, 'inset' | 'usualHeight' | 'comesWithFocus' | 'listen'>,
    readonly text = new TextEditingController(),
    readonly focusNode = new FocusNode(),
  ) {
    super();
  }

  get value(): MvChatBottom {
    return this.now;
  }

  get isPanelShown(): boolean {
    return this.now.shows !== 'nothing' && this.now.shows !== 'keyboard';
  }

  showKeyboard(): void {
    if (this.now.shows === 'keyboard' && this.keyboard.inset > 0) return this.focusNode.requestFocus();
    this.wantsFocus = true;
    this.expectKeyboard();
  }

  /** `requestFocus: false` takes the caret away, for a panel that writes nothing. */
  showPanel(panel: MvChatBottomPanelType, { requestFocus = true } = {}): void {
    const height = this.now.height || this.keyboard.usualHeight;
    this.forgetKeyboard();
    this.wantsFocus = requestFocus;
    this.change({ shows: panel, height });
    if (!requestFocus) this.focusNode.unfocus();
  }

  /** The emojis in the keyboard's place, or the keyboard in theirs. */
  toggleEmojis(): void {
    if (this.now.shows === 'emoji') this.showKeyboard();
    else this.showPanel('emoji');
  }

  close(): void {
    this.forgetKeyboard();
    this.wantsFocus = false;
    this.change({ shows: 'nothing', height: 0 });
    this.focusNode.unfocus();
  }

  /** At the caret, or over what is selected. */
  insertEmoji({ text }: ChatEmojiItem): void {
    this.text.insert(text);
  }

  /** For the adapter, while it is mounted. Answers how to stop. */
  follow(): () => void {
    const stops = [
      this.focusNode.listen(() => this.followFocus()),
      this.keyboard.listen(() => this.followKeyboard()),
    ];
    return () => {
      this.forgetKeyboard();
      for (const stop of stops) stop();
    };
  }

  /** For the adapter: the field knows by now whether it may raise the keyboard. */
  settleFocus(): void {
    if (!this.wantsFocus) return;
    this.wantsFocus = false;
    this.focusNode.requestFocus();
  }

  private followFocus(): void {
    const { shows } = this.now;
    if (this.focusNode.hasFocus && shows === 'nothing') this.expectKeyboard();
    if (!this.focusNode.hasFocus && shows === 'keyboard') this.close();
  }

  private followKeyboard(): void {
    const { inset } = this.keyboard;
    const { shows } = this.now;
    if (inset > 0 && shows === 'nothing' && this.focusNode.hasFocus) this.expectKeyboard();
    if (shows !== 'keyboard') return;
    if (inset > 0) this.keyboard.comesWithFocus = true;
    // The user has put it away by its own key. The caret may stay.
    else if (!this.stopExpecting && this.now.height > 0) return this.change({ shows: 'nothing', height: 0 });
    this.change({ shows, height: inset || this.held });
  }

  private expectKeyboard(): void {
    const { inset, usualHeight, comesWithFocus } = this.keyboard;
    this.forgetKeyboard();
    this.held = this.now.height || (comesWithFocus ? usualHeight : 0);
    this.stopExpecting = clock.after(KEYBOARD_COMES_MS, () => {
      this.forgetKeyboard();
      if (this.keyboard.inset > 0) return;
      this.keyboard.comesWithFocus = false;
      this.change({ shows: 'keyboard', height: 0 });
    });
    this.change({ shows: 'keyboard', height: inset || this.held });
  }

  private forgetKeyboard(): void {
    this.stopExpecting?.();
    this.stopExpecting = null;
    this.held = 0;
  }

  private change(next: MvChatBottom): void {
    if (next.shows === this.now.shows && next.height === this.now.height && !this.wantsFocus) return;
    this.now = next;
    this.tellAll();
  }
}
