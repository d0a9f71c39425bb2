// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { start } from './editable-text-unfocus-on-tap-outside';

it('closes the keyboard at a tap anywhere else, but for fields that look after themselves', () => {
  start();
  document.body.innerHTML = `
    <div data-editor><input id="plain"><i id="padding"></i></div>
    <div data-keeps-focus><textarea id="chat"></textarea></div>
    <b id="page"></b>`;
  const find = (id: string) => document.getElementById(id) as HTMLElement;
  // A dispatched `mousedown` moves no focus by itself, so the result shows only what the listener
  // on the document did.
  const hasFocusAfter = (field: string, tapped: string) => {
    find(field).focus();
    find(tapped).dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
    return document.activeElement === find(field);
  };
  expect(hasFocusAfter('plain', 'plain')).toBe(true);
  expect(hasFocusAfter('plain', 'padding')).toBe(true);
  // The listener leaves the focus alone when another field is tapped; in a browser that field
  // would then take it.
  expect(hasFocusAfter('plain', 'chat')).toBe(true);
  expect(hasFocusAfter('plain', 'page')).toBe(false);
  // No `blur` here: the listener prevents the default instead, since `page` stands in no
  // `data-editor`.
  expect(hasFocusAfter('chat', 'page')).toBe(true);
});
