import { afterEach, expect, it } from 'vitest';
import { AppLocalizations } from './app-localizations';
import { isChinese, languageOf, pick, setLanguage } from './pick';

afterEach(() => setLanguage('en'));

it.each([
  [['zh-Hant-TW', 'en'], 'zh'],
  [['fr-FR', 'zh_CN'], 'zh'],
  [['fr', 'EN-gb', 'zh'], 'en'],
  [['fr'], 'en'],
  [[], 'en'],
])('%j speaks %s', (preferred, language) => expect(languageOf(preferred)).toBe(language));

it('picks the text of the language', () => {
  setLanguage('zh');
  expect([isChinese(), pick('返回', 'Back'), AppLocalizations.live_user_followed_anchor('小林')]).toEqual([
    true,
    '返回',
    '小林关注了主播',
  ]);
  setLanguage('en');
  expect(AppLocalizations.live_user_followed_anchor('')).toBe(' followed the host');
});
