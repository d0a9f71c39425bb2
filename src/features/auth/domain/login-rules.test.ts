/*
 * Checks the rules for typed fields, the path after a sign-in, and the names of carriers and their
 * terms. Each table feeds one test, and the expected words are the English ones, so `pick` has to
 * choose English here.
 */
import { expect, it } from 'vitest';
import { carrierAgreementName } from './carrier-agreement-name';
import { carrierName } from './carrier-name';
import { codeRule, type FieldRule, passwordRule, phoneRule } from './login-field-rules';
import { safeRedirect } from './login-redirect';

it.each<[string, FieldRule, string, string | null]>([
  ['phone', phoneRule, '13800138000', null],
  ['phone', phoneRule, '1380013800', 'Please enter a valid phone number'],
  ['phone', phoneRule, '', 'Please enter a valid phone number'],
  ['code', codeRule, '123456', null],
  ['code', codeRule, '12345', 'Please enter a 6-digit verification code'],
  ['code', codeRule, '', 'Please enter the verification code'],
  ['password', passwordRule, 'sixsix', null],
  ['password', passwordRule, 'five5', 'Password must be at least 6 characters'],
  ['password', passwordRule, '', 'Please enter the password'],
])('%s %o: %j is answered with %j', (_, rule, typed, expected) => {
  // Each row runs twice: an empty field is wrong only once submitted, while ten digits of a phone
  // number are wrong either way.
  expect(rule(typed, true)).toBe(expected);
  expect(rule(typed, false)).toBe(typed === '' ? null : expected);
});

// Spaces are trimmed before the slashes are looked at, so ' //elsewhere.example/' is still
// refused.
it.each([
  ['/live/room/1?from=a%2Fb', '/live/room/1?from=a%2Fb'],
  [' /mine ', '/mine'],
  ['/', '/'],
  ['//elsewhere.example/', null],
  [' //elsewhere.example/', null],
  ['https://elsewhere.example/', null],
  ['mine', null],
  ['  ', null],
  [undefined, null],
])('after the sign-in %j leads to %j', (redirectTo, expected) => {
  expect(safeRedirect(redirectTo)).toBe(expected);
});

// Codes match without case, spaces, '_' or '-': 'guang-dian' is looked up as 'guangdian'. A
// Chinese name needs only to contain the carrier's word.
it.each([
  ['China_Mobile', 'China Mobile'],
  ['CMCC', 'China Mobile'],
  ['中国电信（广东）', 'China Telecom'],
  ['guang-dian', 'China Broadnet'],
  ['Elsewhere', 'Carrier'],
  [null, 'Carrier'],
])('the carrier %j is %s', (named, expected) => {
  expect(carrierName(named)).toBe(expected);
});

it.each([
  ['中国移动认证服务条款', 'China Mobile Authentication Service Agreement'],
  ['Mobile ID Terms', 'Mobile ID Terms'],
  [null, 'China Mobile Authentication Service Agreement'],
])('the carrier’s terms %j are the %s to who reads English', (protocolName, expected) => {
  // The carrier stays 'CMCC', so a name in Chinese, or none, gives way to one built from 'China
  // Mobile'.
  const phone = { maskedNumber: '138****8000', carrier: 'CMCC', protocolName, protocolUrl: null };
  expect(carrierAgreementName(phone)).toBe(expected);
});
