/*
 * Compares committed files with fresh text; pictures that differ from their list throw instead.
 */
import { expect, it } from 'vitest';
import { staleFiles } from './generated-files';

it('finds every generated file as its sources make it, and every picture in its place', () => {
  expect([...staleFiles().keys()]).toEqual([]);
});
