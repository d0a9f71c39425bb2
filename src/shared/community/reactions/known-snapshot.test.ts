/*
 * Checks how words that arrive out of order are merged, on plain values and without a container or
 * a service. `nextMoment` stands for the time of asking, so the order of its calls in a test is
 * the order of events.
 */
import { expect, it } from 'vitest';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { LONG_AGO, nextMoment } from '../moments';
import { nothingKnown, withChange, withWord } from './known-snapshot';

const word = {
  likeCount: 4,
  favoriteCount: 0,
  commentCount: 7,
  replyCount: 2,
  liked: false,
  favorited: false,
};
/**
 * Nothing was known before, so this word settles all values and leaves neither mark unsure.
 */
const read = () => withWord(nothingKnown(CommunityTarget.post('1')), word, nextMoment());

it('A list that was asked for before a like tells of the comments, and nothing of likes', () => {
  const before = read();
  const asked = nextMoment();
  const liked = withChange(before, { liked: true, likeCount: 5 });
  // `asked` lies before the like but after the first read: likes keep their 5, while comments go
  // from 7 to 9.
  const now = withWord(liked, { ...word, commentCount: 9 }, asked);
  expect(now.snapshot).toMatchObject({ liked: true, likeCount: 5, commentCount: 9 });
  expect(withWord(now, { ...word, likeCount: 6 }, nextMoment()).snapshot).toMatchObject({ likeCount: 6 });
});

it('What the viewer did stays as it is shown, unless the service may know better', () => {
  const elsewhere = { ...word, liked: true };
  expect(withWord(read(), elsewhere, nextMoment()).snapshot.liked).toBe(false);
  // The same values as before, but `isSure: false` puts `liked` among the unsure marks, and the
  // next word may overrule it.
  const lost = withChange(read(), { liked: false, likeCount: 4 }, { isSure: false });
  expect(withWord(lost, elsewhere, nextMoment()).snapshot.liked).toBe(true);
});

it('What the device has kept from before a like is put right by the service', () => {
  const kept = withWord(nothingKnown(CommunityTarget.post('1')), word, LONG_AGO);
  expect(withWord(kept, { ...word, liked: true }, nextMoment()).snapshot.liked).toBe(true);
});

it('A word that says nothing new is no reason to draw anything again', () => {
  const before = read();
  // `toBe` asks for the very same object, not an equal one.
  expect(withWord(before, word, nextMoment()).snapshot).toBe(before.snapshot);
});
