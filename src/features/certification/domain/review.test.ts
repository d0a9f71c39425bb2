/*
 * Runs status codes through the review functions by table: a person's papers set against an
 * anchor's, and lists of settlement accounts folded into one stage.
 */
import { expect, it } from 'vitest';
import { personalReview, reviewOf, settlementReview } from './review';

it.each([
  // No application, refused, under review, verified.
  [-1, -1, 'none'],
  [-1, 1, 'verified'],
  [2, 0, 'pending'],
  [2, 2, 'refused'],
  [1, 2, 'verified'],
  [0, -1, 'pending'],
  [7, 2, 'none'],
])('papers at %i and those of an anchor at %i are %s', (personal, anchor, stage) => {
  expect(personalReview(reviewOf(personal, 'why'), reviewOf(anchor))).toEqual({ stage, reason: 'why' });
});

it.each([
  [[], 'none', null],
  [[2, 0], 'pending', null],
  [[2, 0, 1], 'verified', null],
  [[9, 2], 'refused', 'why 2'],
  [[9], 'refused', 'why 9'],
])('accounts at %j are %s', (codes, stage, reason) => {
  const accounts = codes.map((status) => ({ status, rejectReason: ` why ${status} ` }));
  expect(settlementReview(accounts)).toEqual({ stage, reason });
  // A reason of blanks alone trims down to an empty string and has to come out as null, while the
  // stage stays what it was.
  const silent = accounts.map((account) => ({ ...account, rejectReason: '  ' }));
  expect(settlementReview(silent)).toEqual({ stage, reason: null });
});
