/*
 * Runs both keyword histories and the host history in a real container where just the preferences
 * store is overridden. A restart is played by opening a second container over the same store, so
 * it has to read back what the first one saved.
 */
import { expect, test } from 'vitest';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { browsedAnchorsProvider } from './browsed-anchors';
import { type KeywordHistory, mallSearchKeywordsProvider, searchKeywordsProvider } from './keyword-history';

/**
 * Pass the store of an earlier call to get new controllers over old data.
 */
const open = (preferences = new PreferencesStore()) => {
  const container = new Container({ overrides: [override(preferencesStoreProvider, () => preferences)] });
  return { container, preferences };
};

test.each([
  ['the search', searchKeywordsProvider, 20],
  ['the mall', mallSearchKeywordsProvider, 10],
] as const)(
  '%s remembers the last words, each once and the newest first, also after a restart',
  (_, provider, most) => {
    const { container, preferences } = open();
    const history: KeywordHistory = container.handle<KeywordHistory>(provider);
    // 25 words exceed both limits. The mall then keeps 24 down to 15, and adding word 20 again
    // moves it from fifth place to first.
    for (let word = 0; word < 25; word++) history.add(` word ${word} `);
    history.add('word 20');
    history.add('  ');
    expect(history.state).toHaveLength(most);
    expect(history.state.slice(0, 3)).toEqual(['word 20', 'word 24', 'word 23']);
    history.remove('word 24');
    expect(open(preferences).container.read(provider).slice(0, 2)).toEqual(['word 20', 'word 23']);
  },
);

test('whose room was opened last stands first, by the name that they have now; a broken note is an empty one', async () => {
  const { container, preferences } = open();
  const browsed = container.handle(browsedAnchorsProvider);
  const room = { roomId: 'r', roomName: 'Songs', coverImg: '', anchorAvatar: 'a', heat: 1 };
  const opened = (anchorUserId: string, anchorNickName: string) =>
    browsed.addByRoom({ ...room, anchorUserId, anchorNickName });
  // This id is above 2^53, so turning it into a number on the way through storage would change its
  // digits.
  opened('3519938542000162469', 'Anna');
  opened('8', '');
  opened('3519938542000162469', 'Anne');
  const names = () =>
    open(preferences)
      .container.read(browsedAnchorsProvider)
      .map((one) => [one.anchorUserId, one.nickname]);
  expect(names()).toEqual([
    ['3519938542000162469', 'Anne'],
    ['8', 'Songs'],
  ]);
  // Valid JSON but not a list: reading has to give no entries.
  await preferences.set('search_browse_anchor_history_v1', '{"no": "list"}');
  expect(names()).toEqual([]);
});
