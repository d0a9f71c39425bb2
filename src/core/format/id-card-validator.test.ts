/*
 * Checks each fault and the two spellings of a valid number, with blanks and a small x.
 */
import { expect, test } from 'vitest';
import { IdCardValidator } from './id-card-validator';

test.each([
  ['11010519491231002X', null],
  [' 11010519491231002x ', null],
  ['440524188001010014', 'format'],
  ['11010519491331002X', 'format'],
  ['1101051949123100ZX', 'format'],
  ['11010519490231002X', 'date'],
  ['110105190002290021', 'date'],
  ['110105194912310021', 'checksum'],
  ['1101051949123100', 'length'],
])('%j: %s', (number, fault) => {
  // Both date rows have a well-formed day that their month lacks: 31 February 1949, and 29
  // February 1900, which was no leap year.
  expect(IdCardValidator.validate(number)).toBe(fault);
});
