/*
 * Tests how the editor moves text and caret between cards, with a fixed split of three letters
 * instead of a measured one. Every test starts from 'abcd', which the editor has spread over 'abc'
 * and 'd' with the caret behind the d.
 */
import { beforeEach, expect, it } from 'vitest';
import { withCaret } from '@/uikit/form/input/text-editing-controller';
import { ThoughtEditor } from './thought-editor';

let editor: ThoughtEditor;
beforeEach(() => {
  editor = new ThoughtEditor(() => {});
  // A card takes three letters.
  editor.split = (text) => [text.slice(0, 3), text.slice(3)];
  write('abcd');
});

/** As the field does it when somebody has typed. */
function write(text: string): void {
  // Nothing here calls settle by itself, so it is called by hand with the value before and after,
  // and its answer goes into the field.
  editor.field.value = editor.settle(editor.field.value, withCaret(text, text.length));
}
/**
 * Cards and field are compared together, since the field must hold the current card's text.
 */
const shown = () => [
  editor.value.texts,
  editor.value.current,
  editor.field.text,
  editor.field.value.selection.end,
];

it('goes on deleting on the card before, and leaves no empty one behind', () => {
  expect(shown()).toEqual([['abc', 'd'], 1, 'd', 1]);
  expect(editor.stepBackDeleting()).toBe(false);
  write('');
  expect(editor.stepBackDeleting()).toBe(true);
  expect(shown()).toEqual([['abc'], 0, 'abc', 3]);
  expect(editor.stepBackDeleting()).toBe(false);
});

it('never deletes a card that has a text without being asked', () => {
  // With the caret before the d, deleting back only moves it to the end of 'abc'.
  editor.field.value = withCaret('d', 0);
  expect(editor.stepBackDeleting()).toBe(true);
  expect(shown()).toEqual([['abc', 'd'], 0, 'abc', 3]);
  expect(editor.step(1)).toBe(true);
  expect(shown()).toEqual([['abc', 'd'], 1, 'd', 0]);
});

// The text getter lays the field's text over the current card's, so 'ni' counts before settle has
// seen it.
it('knows of what an input method is still writing', () => {
  editor.deleteCurrent();
  write('');
  expect(editor.text).toBe('');
  editor.field.take(withCaret('ni', 2));
  expect(editor.text).toBe('ni');
});
