/*
 * Pins down how a settlement account is shown and sorted: its masked number, whose it is, its
 * title, and which bank a text read from a card belongs to. The expected titles are Chinese, so
 * the language is set before any case runs.
 */
import { beforeAll, expect, it } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';
import { BankDictDto, SettlementAuthDto } from '@/core/network/api/anchor/settlement-auth-api';
import {
  accountTitle,
  bankNamed,
  isEnterpriseSettlementAccount,
  isPersonalBankCardSettlementAccount,
  maskSensitiveAccount,
} from './settlement-account';

beforeAll(() => setLanguage('zh'));

/**
 * The codes count from 1, giving B1 and B2, so B9 in the cases below is a code that the list
 * doesn't know.
 */
const banks = ['云桥银行', '东海银行'].map((dictLabel, at) =>
  BankDictDto.fromJson({ dictCode: `B${at + 1}`, dictLabel }),
);

it.each([
  ['6200998877665544339', '620****4339'],
  ['123456', '123456'],
  ['AB12CD34EF', 'AB12****34EF'],
  ['620****4339', '620****4339'],
  ['ab@pay.example', '**@pay.example'],
  ['abc@pay.example', 'ab****@pay.example'],
  ['  ', '—'],
  [null, '—'],
])('shows %s as %s', (number, shown) => {
  expect(maskSensitiveAccount(number)).toBe(shown);
});

it.each([
  [{ auditType: 3, bankCode: 'B2' }, 'person', '东海银行储蓄卡'],
  [{ auditType: 3, bankCode: 'B9', bankBranchName: ' 北辰分行 ' }, 'person', '北辰分行储蓄卡'],
  [{ auditType: 3 }, 'person', '银行卡'],
  [{ auditType: 3, licenseFileUrl: '/a.jpg' }, 'company', '银行卡'],
  [{ auditType: 1, enterpriseName: '小满手作' }, 'company', '小满手作'],
  [{ auditType: 1, enterpriseName: '小满手作', bankCode: 'B1' }, 'company', '云桥银行储蓄卡'],
  [{ auditType: 1, enterpriseName: '小满手作', bankCode: 'B9' }, 'company', '小满手作'],
  [{ auditType: 2 }, 'nobody', '—'],
])('%j belongs to a %s and is called %s', (record, owner, title) => {
  const account = SettlementAuthDto.fromJson(record);
  expect([
    isPersonalBankCardSettlementAccount(account)
      ? 'person'
      : isEnterpriseSettlementAccount(account)
        ? 'company'
        : 'nobody',
    accountTitle(account, banks),
  ]).toEqual([owner, title]);
});

// A bracket at the very start isn't cut off, since nothing would be left before it; '(东海银行)' is
// found because the text contains the bank's label.
it.each([
  ['云桥银行(B001)', 'B1'],
  ['东海银行（储蓄）', 'B2'],
  ['中国东海银行', 'B2'],
  ['(东海银行)', 'B2'],
  ['星河银行', undefined],
])('a card of %s is of the bank %s', (text, code) => {
  expect(bankNamed(text, banks)?.dictCode).toBe(code);
});
