/*
 * Tests how a list of preferences settles the language, and how the language settles the text.
 */
import { afterEach, expect, it } from 'vitest';
import { isChinese, languageOf, pick, setLanguage } from './pick';

// The language is one variable of the module, so it would outlast a test.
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
  expect([isChinese(), pick('返回', 'Back')]).toEqual([true, '返回']);
  setLanguage('en');
  expect([isChinese(), pick('返回', 'Back')]).toEqual([false, 'Back']);
});
