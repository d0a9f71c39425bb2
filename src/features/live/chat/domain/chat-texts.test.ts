/** How texts of a room's chat are understood: mentions, what phones tell by themselves, news of the anchor's club. */
import { describe, expect, it } from 'vitest';
import type { ImLiveRoomSystemNoticeEnvelope } from '@/shared/im/live-room/im-live-room-message-envelope';
import { clubNewsOf, clubNoticeLook } from './club-notices';
import { deleteMentionsWhole, mentionOf, splitAtMentions } from './mentions';
import { isMemberEnterSystemNotice, namedNoticeOf } from './named-notices';

describe('mentions', () => {
  it('are found by their end, or else by a space', () => {
    expect(splitAtMentions('hi @Mr Wu\u200b and @bob! ok')).toEqual([
      'hi ',
      '@Mr Wu',
      ' and ',
      '@bob!',
      ' ok',
    ]);
    // Runs of spaces shrink to one and the name's own zero-width space is dropped before a single
    // one is added at the end. A name with nothing left gives null.
    expect([mentionOf('  Mr \u00a0 Wu\u200b '), mentionOf(' \u200b ')]).toEqual(['@Mr Wu\u200b ', null]);
  });

  // The text, what is selected (one place: the letter before it goes), and what is left.
  it.each([
    ['ok @Mr Wu\u200b |', 'ok '],
    ['ok @b|ob there', 'ok there'],
    ['ok| @bob', null],
    ['ok @Mr [Wu]\u200b x', 'ok x'],
    ['ok [@bob ]x', null],
    ['[ok @b]ob @eve', '@eve'],
  ])('in "%s" go as a whole', (marked, left) => {
    // Square brackets mark a selection, and a bar marks the caret. Both are stripped from the text
    // before it is used.
    const isSelection = marked.includes('[');
    const text = marked.replaceAll(/[|[\]]/g, '');
    const at = marked.indexOf(isSelection ? '[' : '|');
    const range = isSelection ? { start: at, end: marked.indexOf(']') - 1 } : { start: at - 1, end: at };
    const gone = deleteMentionsWhole(text, range, isSelection);
    // Null means that no mention is cut through, so the ordinary deletion will do. A mention takes
    // the space after it along, hence "ok there" with a single space.
    expect(gone && text.slice(0, gone.start) + text.slice(gone.end)).toBe(left);
  });
});

// The whole text has to fit the name and the phrase: another name, words added after the phrase or
// a renewal that names no club all give null.
it.each([
  ['Ann来了', 'arrival'],
  ['Ann  is here', 'arrival'],
  ['Ann liked the live room', 'like'],
  ['Ann关注了主播', 'follow'],
  ['Ann续费了Stars', 'renewal'],
  ['Ann续费了', null],
  ['Bob来了', null],
  ['Ann来了，加微信', null],
])('"%s" by Ann is %s', (text, notice) => expect(namedNoticeOf(text, 'Ann')).toBe(notice));

it('knows an arrival among what a level brings', () => {
  // The first text has its parts set apart by dots, with the level's gain at the end. The last two
  // fail for want of a name and for the question added at the end.
  const texts = ['Ann · 来了 · +5', 'Ann entered the live room', '+来了', 'Ann来了吗'];
  expect(texts.map(isMemberEnterSystemNotice)).toEqual([true, true, false, false]);
});

describe('club news', () => {
  // Every field starts out as null and the text as empty, so a case lists only what decides it.
  const notice = (known: Partial<ImLiveRoomSystemNoticeEnvelope>) =>
    ({
      upgradeType: null,
      clubLevel: null,
      intimacyLevel: null,
      userNickName: null,
      fanClubName: null,
      upgradedUserId: null,
      targetUid: null,
      targetUserId: null,
      sender: null,
      text: '',
      ...known,
    }) as ImLiveRoomSystemNoticeEnvelope;

  // The third case shows that the level field (8) beats the text (7), and the fourth that a
  // missing club name is filled with the room's "Here". The fifth is addressed to 6 but tells of
  // 5, so it is no news for this room.
  it.each([
    [{ upgradeType: 3, targetUserId: '5', userNickName: 'Ann', fanClubName: 'Stars' }, null, {}],
    [{ clubLevel: 5, text: 'whatever' }, 'club', { clubName: '该', clubType: '粉丝团', level: 5 }],
    [
      { clubLevel: 8, text: '恭喜「Stars」真爱团升至 7 级' },
      'club',
      { clubName: 'Stars', clubType: '真爱团', level: 8 },
    ],
    [
      { upgradeType: 1, text: '恭喜「Ann」亲密度升至3级', upgradedUserId: '5' },
      'intimacy',
      { userId: '5', nickName: 'Ann', clubName: 'Here', level: 3 },
    ],
    [{ intimacyLevel: 2, upgradedUserId: '5', targetUserId: '6' }, null, {}],
    [
      { upgradeType: 3, text: '恭喜「Ann」成功加入「Stars」真爱团' },
      'join',
      { userId: null, nickName: 'Ann', clubName: 'Stars' },
    ],
    [{ text: '恭喜「Ann」在「Stars」真爱团升至 2 级' }, null, {}],
  ])('%j', (known, news, look) => {
    expect(clubNewsOf(notice(known))).toBe(news);
    // The look is only asked for where there is news.
    if (!news) return;
    const line = clubNoticeLook(news as never, notice(known), 'Here');
    expect(line.clubLevelUpStyle ?? line.intimacyLevelUpStyle ?? line.joinStyle).toEqual(look);
  });
});
