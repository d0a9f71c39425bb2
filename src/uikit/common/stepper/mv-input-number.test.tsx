// @vitest-environment happy-dom

import { act, useState } from 'react';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvInputNumber } from './mv-input-number';

/**
 * Every quantity the caller was told, in order; emptied before each test.
 */
let told: number[];
beforeEach(() => {
  told = [];
});
afterEach(() => document.body.replaceChildren());

/**
 * Plays the caller. With `accepts` false it records the wish but keeps the old value. Its maximum
 * of 5000 lies above the cap of 999, which is how 1500 ends up as 999.
 */
function Stepper({ accepts = true, initial = 2, disabled = false }) {
  const [value, setValue] = useState(initial);
  return (
    <MvInputNumber
      {...{ height: 20, cellWidth: 30, radius: 4, glyphSize: 12, backgroundColor: '', dividerColor: '' }}
      min={1}
      max={5000}
      value={value}
      disabled={disabled}
      onChanged={(next) => {
        told.push(next);
        if (accepts) setValue(next);
      }}
    />
  );
}

const field = () => document.querySelector('input') as HTMLInputElement;

/**
 * Focus comes first, in an act of its own, because it puts the old value into the field's state.
 * The prototype's setter goes past the one React lays over the element; with a plain assignment
 * React would see no change and skip onChange.
 */
function type(text: string) {
  act(() => field().focus());
  act(() => {
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(field(), text);
    field().dispatchEvent(new InputEvent('input', { bubbles: true }));
  });
}

/**
 * The pointerdown makes the stepper blur its field, which tells the typed number. It needs its own
 * act so that the new value is drawn before the click: 7 is told first, then the button adds 1 to
 * it and tells 8.
 */
function press(name: string) {
  const button = document.querySelector(`[aria-label="${name}"]`) as HTMLElement;
  act(() => void button.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, isPrimary: true })));
  act(() => button.click());
}

it.each([
  ['tells what was typed once, brought into range', '1500', [999], '999'],
  ['keeps its value when emptied', '', [], '2'],
  ['keeps its value at 0', '0', [], '2'],
])('%s', (_, text, expected, shown) => {
  mountInTest(<Stepper />);
  type(text);
  // Typing alone tells nothing; Enter blurs the field, and the blur does.
  expect(told).toEqual([]);
  act(() => void field().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true })));
  expect([told, field().value]).toEqual([expected, shown]);
});

it('steps on from what was typed', () => {
  mountInTest(<Stepper />);
  type('7');
  press('Increase');
  expect([told, field().value]).toEqual([[7, 8], '8']);
});

it('shows the value that holds when the caller refuses another', () => {
  mountInTest(<Stepper accepts={false} />);
  type('7');
  act(() => field().blur());
  expect([told, field().value]).toEqual([[7], '2']);
});

it('takes nothing while it is disabled: what is typed then would be lost', () => {
  mountInTest(<Stepper disabled />);
  expect(field().readOnly).toBe(true);
  // Setting the value from a script works on a read-only field too, so this also tries the check
  // made on blur.
  type('7');
  act(() => field().blur());
  expect([told, field().value]).toEqual([[], '2']);
});
