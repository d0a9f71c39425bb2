import { expect, it } from 'vitest';
import { collapseText } from './collapse-text';

/** Room for twelve characters. */
const fits = (text: string) => [...text].length <= 12;

it.each([
  ['夏天的风吹过海边的小城呀', null],
  ['夏天的风吹过海边的小城呀呀', '夏天的风吹过海边…'],
  ['夏天的风吹过   海边的小城', '夏天的风吹过…'],
  // No emoji is cut in two.
  ['天天天天👨‍👩‍👧天天天天天', '天天天天…'],
])('%j', (text, shown) => {
  expect(collapseText(text, '展开', fits)).toBe(shown);
});
