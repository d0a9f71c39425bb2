// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { MvChatBottomContainerController } from './mv-chat-bottom-container-controller';

/** A phone's keyboard: up 250 ms after the field asks for it, and gone 250 ms after it no longer does. */
class Keyboard {
  inset = 0;
  /**
   * Differs from the 300 that the tests let it cover, so a height tells whether it was measured or
   * expected.
   */
  usualHeight = 320;
  comesWithFocus = false;
  private readonly listeners = new Set<() => void>();
  readonly listen = (tell: () => void) => {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  };
  /**
   * The inset changes before anybody is told, because the listeners read it from here.
   */
  cover(inset: number) {
    this.inset = inset;
    for (const tell of this.listeners) tell();
  }
}

const clock = testClock();
let keyboard: Keyboard;
let input: MvChatBottomContainerController;
let field: HTMLTextAreaElement;
let stop: () => void;

beforeEach(() => {
  keyboard = new Keyboard();
  input = new MvChatBottomContainerController(keyboard);
  field = document.body.appendChild(document.createElement('textarea'));
  input.focusNode.attach(field);
  stop = input.follow();
  // Does what the adapter does after each render: without it a wanted focus would never reach the
  // field.
  input.listen(() => input.settleFocus());
});

afterEach(() => {
  stop();
  field.remove();
});

/**
 * The keyboard arrives after 250 ms, well within the 600 ms the controller waits for one.
 */
async function type() {
  field.focus();
  await clock.pass(250);
  keyboard.cover(300);
}

test('a panel and the keyboard take turns without a jump, and the caret stays', async () => {
  await type();
  // Gathers each height that is told from here on. One entry at the end means that the input never
  // moved.
  const heights = new Set([input.value.height]);
  input.listen(() => heights.add(input.value.height));
  input.showPanel('emoji');
  await clock.pass(250);
  keyboard.cover(0);
  await clock.pass(2000);
  expect([input.value.shows, input.focusNode.hasFocus]).toEqual(['emoji', true]);
  input.showKeyboard();
  await clock.pass(250);
  keyboard.cover(300);
  await clock.pass(2000);
  expect([input.value.shows, input.focusNode.hasFocus]).toEqual(['keyboard', true]);
  expect([...heights]).toEqual([300]);
});

test('where no keyboard comes, its room is given back', async () => {
  input.showPanel('emoji');
  expect(input.value).toEqual({ shows: 'emoji', height: 320 });
  input.showKeyboard();
  expect(input.value.height).toBe(320);
  // Nothing has covered the page by the end of the wait, so the 320 held for the keyboard drop to
  // 0, while `shows` stays as it is.
  await clock.pass(600);
  expect(input.value).toEqual({ shows: 'keyboard', height: 0 });
});

test('a keyboard that has come before finds its room ready', async () => {
  await type();
  input.close();
  keyboard.cover(0);
  await clock.pass(1000);
  field.focus();
  await clock.pass(0);
  // Closing has set the height to 0, so the room comes from `usualHeight`, not from the 300 of
  // before.
  expect(input.value.height).toBe(320);
});

test('the keyboard’s own key closes what is beneath, and the next tap brings it back', async () => {
  await type();
  // The wait has to be over first. Until then an inset of 0 counts as a keyboard still on its way,
  // and the room would be kept.
  await clock.pass(1000);
  keyboard.cover(0);
  // The field keeps the focus, so no focus event can bring the keyboard back: `showKeyboard` has
  // to be called.
  expect([input.value, input.focusNode.hasFocus]).toEqual([{ shows: 'nothing', height: 0 }, true]);
  input.showKeyboard();
  expect(input.value.shows).toBe('keyboard');
});
