// @vitest-environment happy-dom

import { act } from 'react';
import { afterEach, expect, it } from 'vitest';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvRadioGroup, type MvRadioGroupProps } from './mv-radio-group';

afterEach(() => document.body.replaceChildren());

/**
 * "best" alone is disabled, so that ArrowRight from "high" has an option to skip before it reaches
 * "auto".
 */
const options = ['low', 'high', 'best', 'auto'].map((label) => ({
  value: label,
  label,
  disabled: label === 'best',
}));

/**
 * Mounts the group with "high" chosen, lets `use` act on options found by their label, and answers
 * every event onChanged was told. The value passed stays "high" throughout, since nothing here
 * feeds the choice back.
 */
function tellsOf(
  how: Partial<MvRadioGroupProps<string>>,
  use: (option: (label: string) => HTMLElement) => void,
) {
  const told: unknown[] = [];
  const onChanged = (event: unknown) => told.push(event);
  mountInTest(<MvRadioGroup options={options} value="high" name="quality" {...{ onChanged, ...how }} />);
  const radios = [...document.querySelectorAll<HTMLElement>('[role="radio"]')];
  act(() => use((label) => radios.find((radio) => radio.textContent === label) as HTMLElement));
  return told;
}

it.each([
  ['another option', 'low', {}, [{ value: 'low', name: 'quality' }]],
  ['the chosen one', 'high', {}, []],
  ['a disabled one', 'best', {}, []],
  ['an option of a disabled group', 'low', { disabled: true }, []],
])('tells of a tap on %s', (_, label, how, expected) => {
  expect(tellsOf(how, (option) => option(label).click())).toEqual(expected);
});

// In the last two rows the focus starts on an option that isn't the chosen "high", so the expected
// neighbour is counted from the focus and not from the value.
it.each([
  ['on to the next that can be chosen', 'high', 'ArrowRight', 'auto'],
  ['from the last to the first', 'auto', 'ArrowDown', 'low'],
  ['from the first to the last', 'low', 'ArrowLeft', 'auto'],
])('the arrow keys lead %s', (_, from, key, to) => {
  const told = tellsOf({}, (option) => {
    option(from).focus();
    // It has to bubble: the key handler sits on the row, not on the option.
    option(from).dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  });
  expect(told).toEqual([{ value: to, name: 'quality' }]);
});

// The second drawing moves the equal labels to the end and the third drops them. Keys made from
// labels would clash here and could leave an old "720P" in the text.
it('keeps none of two equal options that have gone', () => {
  const group = (...labels: string[]) => (
    <MvRadioGroup options={labels.map((label, value) => ({ value, label }))} value={0} />
  );
  const draw = mountInTest(group('AUTO', '720P', '720P', '1080P'));
  draw(group('AUTO', '1080P', '720P', '720P'));
  draw(group('AUTO', '480P'));
  expect(document.body.textContent).toBe('AUTO480P');
});
