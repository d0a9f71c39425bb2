/*
 * Runs relationLook over a table of list, current status and listed status, and checks the look
 * that comes out. For somebody still followed, the listed status matters in the 'following' list:
 * 'following' stays one-way there, while 'mutual' wins.
 */
import { expect, it } from 'vitest';
import { relationLook } from './relation-look';

it.each([
  ['mutual', 'mutual', 'mutual', 'mutual'],
  ['mutual', 'following', 'mutual', 'mutual'],
  ['mutual', 'unfollowed', 'mutual', 'follow'],
  ['following', 'following', 'following', 'following'],
  ['following', 'following', 'mutual', 'mutual'],
  ['following', 'mutual', 'following', 'mutual'],
  ['following', 'unfollowed', 'mutual', 'follow'],
  ['followers', 'unfollowed', 'following', 'followBack'],
  ['followers', 'following', 'unfollowed', 'mutual'],
  ['followers', 'mutual', 'unfollowed', 'mutual'],
] as const)(
  'in the list "%s", who is "%s" (listed as "%s") is shown as "%s"',
  (list, status, listed, look) => {
    expect(relationLook(list, status, listed)).toBe(look);
  },
);
