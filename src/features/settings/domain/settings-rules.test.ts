/*
 * Pins down the pure rules of the settings at their edges: passwords, phones, birthdays, nickname
 * costs and rule texts, and the payment password's form. Nothing is mocked, since each function
 * depends on its arguments alone.
 */
import { expect, it } from 'vitest';
import { accountPhone, formatAccountSecurityPhone, spacedPhone } from './account-phone';
import { readBirthday } from './birthday';
import { LoginPasswordRules } from './login-password-rules';
import { nicknameChangeRulePlainText } from './nickname-change-rule-plain-text';
import { NicknameModifyQuota } from './nickname-modify-quota';
import { faultOfPayPassword } from './pay-password-form';

// 18 letters and "1!" make 20 characters, the longest allowed; 19 make 21. The blanks around a
// password don't count, and 中 passes as the special character because it is neither a blank nor an
// ASCII letter or digit.
it.each([
  ['abcdefg1!', true],
  ['  abcdefg1!  ', true],
  ['abcdefg1中', true],
  ['abcdefgh1', false],
  ['abcdefgh!', false],
  ['12345678!', false],
  ['abcd 1234', false],
  ['a1!b', false],
  [`${'a'.repeat(18)}1!`, true],
  [`${'a'.repeat(19)}1!`, false],
])('the login password %j: %s', (password, isValid) => {
  expect(LoginPasswordRules.isValid(password)).toBe(isValid);
});

it('phones', () => {
  // A number of blanks is trimmed to an empty text, so the other field is used.
  expect(accountPhone({ userMobile: ' ', mobile: ' 13800138000 ' })).toBe('13800138000');
  expect(accountPhone(null)).toBe('');
  expect(formatAccountSecurityPhone('13812345678')).toBe('+86 138****5678');
  // With its prefix this has 14 characters, not 11, so nothing is hidden.
  expect(formatAccountSecurityPhone('+8613812345678')).toBe('+8613812345678');
  expect(spacedPhone('13812345678')).toBe('138 1234 5678');
});

it('birthdays are plain days', () => {
  expect(readBirthday('1990-3-7')).toBeNull();
  // Date rolls 31 February 1990 over to 3 March; the month no longer matches, which gives null.
  expect(readBirthday('1990-02-31')).toBeNull();
  expect(readBirthday('1990-03-07 00:00:00')).toEqual(new Date(1990, 2, 7));
});

// Fees of 0 and below fall back to 500. 0.4 would round to 0 and is lifted to 1, while 2.5 rounds
// up to 3. The cost is kept even where a card or a free change brings the need down to 0.
it.each([
  // fee, free changes left, pay type: what a change costs, and what the next one needs
  [0, 0, 'unknown', 500, 500],
  [-5, 0, 'diamond', 500, 500],
  [0.4, 0, 'diamond', 1, 1],
  [2.5, 0, 'diamond', 3, 3],
  [499.6, 0, 'card', 500, 0],
  [500, 0, 'free', 500, 0],
  [500, 2, 'diamond', 500, 0],
] as const)(
  'a fee of %s with %s free changes, paid by %s',
  (nextChangeFee, remainingFreeCount, nextPayType, cost, needed) => {
    const preview = { nextChangeFee, remainingFreeCount, nextPayType, cardCount: 1, feeAssetCode: '' };
    const quota = NicknameModifyQuota.fromPreview(preview);
    expect([quota.diamondCost, NicknameModifyQuota.requiredDiamonds(quota)]).toEqual([cost, needed]);
  },
);

it.each([
  ['<h3 class="a">Rules\n</h3><p>One</p><p> </p><p>Two&nbsp;&amp;&#33;</p>', 'One\nTwo &!'],
  ['A<BR/>B &#99999999; &#x27;', "A\nB &#99999999; '"],
  ['<p></p>', ''],
])('the rules %j in plain lines', (html, text) => {
  expect(nicknameChangeRulePlainText(html)).toBe(text);
});

it('the payment password’s form says one thing at a time', () => {
  const full = { phone: '138', code: '1', password: '123456', again: '123456' };
  expect(faultOfPayPassword(full)).toBeNull();
  // The passwords are empty too, but the code comes earlier in the order of checks.
  expect(faultOfPayPassword({ phone: '138', code: '', password: '', again: '' })).toMatch(/验证码|code/);
  expect(faultOfPayPassword({ ...full, password: '12345' })).toMatch(/6/);
  expect(faultOfPayPassword({ ...full, again: '123457' })).toMatch(/不一致|match/);
});
