/*
 * Runs rows as the service sends them, and gifts as the room's messages name them, through the
 * functions that turn both into gifts of the domain. The cases centre on what is left out, unknown
 * or contradictory, and on which source then wins.
 */
import { expect, it } from 'vitest';
import { readGiftCategories } from '@/core/network/api/gift/gift-category-dto';
import type { ImRoomGiftMessage } from '@/shared/im/live-room/im-room-gift-message';
import { testFilm, testGift } from '../domain/test-gifts';
import { giftCatalogOf } from './gift-catalog-of';
import { giftOfMessage, senderOfMessage } from './gift-of-message';
import { readTriggerCondition } from './read-trigger-condition';

// An upper end of 0 means no limit. A range wins over a number before it, "x66" sets a lower end,
// and a bare "5" is not taken for one, so it counts from 1.
it.each([
  ['', 1, 0],
  ['{"min":10,"max":99}', 10, 99],
  ['{"countMin":"5"}', 5, 0],
  ['10 - 99', 10, 99],
  ['level 2: 10-99', 10, 99],
  ['x66', 66, 0],
  ['5', 1, 0],
  ['many', 1, 0],
])('%j is from %i on, up to %i', (text, minQuantity, maxQuantity) => {
  expect(readTriggerCondition(text)).toEqual({ minQuantity, maxQuantity });
});

it('reads a catalogue, its tabs in their order', () => {
  const { list } = readGiftCategories([
    {
      categoryName: 'second',
      sortOrder: 2,
      gifts: [{ giftId: 1, giftName: 'a', svgaUrl: 'http://f/a.pag' }],
    },
    { categoryId: 7, categoryName: 'first', sortOrder: 1, gifts: [{ giftId: 2 }] },
  ]);
  const { categories, gifts } = giftCatalogOf(list);
  // The tab without an id gets its place in the list as it was sent, 0, although sorting then
  // moves it to second place.
  expect(categories.map(({ id, name }) => [id, name])).toEqual([
    [7, 'first'],
    [0, 'second'],
  ]);
  // The gifts keep the order they were sent in. Gift 1 lists no effects, so its kind 1 comes from
  // its svgaUrl alone.
  expect(gifts.map(({ id, categoryId, effectKind }) => [id, categoryId, effectKind])).toEqual([
    ['1', 0, 1],
    ['2', 7, 0],
  ]);
});

// Each row is laid over an effect of type 1. What is expected names only the fields that matter,
// and null means that no effect is left.
it.each<[string, object, object | null]>([
  [
    'a film of the web',
    { effectConfig: 'http://f/a.mp4' },
    { format: 'vap', assetPath: '', resourceUrl: 'http://f/a.mp4' },
  ],
  [
    'one of the app’s',
    { effectConfig: 'assets/x.pag' },
    { format: 'pag', assetPath: 'assets/x.pag', resourceUrl: '' },
  ],
  [
    'one that the app knows by its name',
    { effectName: '花束' },
    { format: 'pag', assetPath: expect.stringContaining('huashu') },
  ],
  ['no time', { effectConfig: 'a.mp4', displayDuration: 0 }, { duration: 4 }],
  [
    'an effect without a film',
    { effectType: 2, effectConfig: 'a.mp4' },
    { format: 'unknown', resourceUrl: '' },
  ],
  ['one of a kind that nobody knows', { effectType: 3 }, null],
])('%s', (_, row, expected) => {
  const gift = { giftId: 9, giftName: 'x', effectList: [{ effectType: 1, ...row }] };
  // The default turns an absent effect into null, to be compared with the null in the table.
  const [effect = null] = giftCatalogOf(readGiftCategories([{ gifts: [gift] }]).list).gifts[0]?.effects ?? [];
  expect(effect).toEqual(expected && expect.objectContaining(expected));
});

/**
 * The sender's name is blank and there is no profile id, so only fromUid is left to say who gave
 * it.
 */
const message = (more: Partial<ImRoomGiftMessage>) =>
  ({
    giftId: '9',
    giftName: 'new name',
    fromUid: 'cloud',
    senderName: ' ',
    senderProfileId: null,
    giftIcon: null,
    effectResourceUrl: '',
    effectTypes: [],
    ...more,
  }) as Partial<ImRoomGiftMessage> as ImRoomGiftMessage;

// An empty list of effectTypes lets all effects through, while [2] drops the catalogue's film,
// which is of type 1. A film named by the message replaces the catalogue's only if it has an
// address on the web.
it.each<[string, Partial<ImRoomGiftMessage>, readonly string[]]>([
  ['what the catalogue says', {}, ['http://files/a.mp4']],
  ['what the message says', { effectResourceUrl: 'https://f/b.mp4' }, ['https://f/b.mp4']],
  ['nothing from the device', { effectResourceUrl: 'file:///etc/a.mp4' }, ['http://files/a.mp4']],
  ['only the kinds that the message names', { effectTypes: [2] }, []],
])('a gift plays %s', (_, more, films) => {
  const known = testGift('9', { effects: [testFilm] });
  const gift = giftOfMessage(message(more), known);
  expect([gift.name, ...gift.effects.map(({ resourceUrl }) => resourceUrl)]).toEqual(['new name', ...films]);
});

it('shows a gift that the catalogue lacks, and who gave it though nobody says', () => {
  // With no gift from the catalogue, the film is found among the app's own by the gift's name.
  const gift = giftOfMessage(message({ giftName: '纸鹤', effectTypes: [1] }), undefined);
  expect([gift.effectKind, gift.effects[0]?.assetPath]).toEqual([1, 'assets/pag/live_gift/zhihe.pag']);
  expect(senderOfMessage(message({}))).toMatchObject({ id: 'cloud', name: 'cloud' });
});
