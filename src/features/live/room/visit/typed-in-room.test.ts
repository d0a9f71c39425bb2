/*
 * Follows typed text across visits and changes of user. A guest's words are handed over when their
 * field is disposed of after signing in, and the next field built takes them if the room is the
 * same.
 */
import { expect, test } from 'vitest';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestRooms, testUserProvider } from '../state/open-test-room';
import { provideTypedInRoom } from './typed-in-room';

const chatDraftProvider = provideTypedInRoom('chatDraft');

test('what a guest has written is still there when they have signed in, once, and in that room only', () => {
  const { container, enter } = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
  ]);
  const draft = () => container.handle(chatDraftProvider);
  const user = container.handle(testUserProvider);
  const write = (text: string) => {
    user.become(null);
    enter();
    draft().text = text;
  };
  write('hello');
  user.become('ben');
  enter();
  expect(draft().text).toBe('hello');
  enter();
  // Building the previous field emptied the store, so the words come back once.
  expect(draft().text).toBe('');

  write('hello');
  user.become('ben');
  enter('audience', '8');
  expect(draft().text).toBe('');

  write('never mind');
  enter();
  expect(draft().text).toBe('');

  user.become('ben');
  enter();
  // A signed-in user's field registers no handover, so Carl finds nothing.
  draft().text = 'ben’s own';
  user.become('carl');
  enter();
  expect(draft().text).toBe('');
});
