/*
 * Checks what the card form and the company form turn into. Each case replaces a few fields of a
 * complete form and expects either the finished application or the message for the first gap.
 */
import { beforeAll, expect, it } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';
import { BankDictDto } from '@/core/network/api/anchor/settlement-auth-api';
import { fileOf } from '@/shared/files/local-file';
import {
  type BankCardForm,
  bankCardApplication,
  type CompanyForm,
  companyApplication,
} from './settlement-form';

beforeAll(() => setLanguage('zh'));

const photo = fileOf('a.jpg', new Blob(['a']));
const card: BankCardForm = {
  bank: BankDictDto.fromJson({ dictCode: 'B1' }),
  holder: ' 林小满 ',
  number: ' 6200 ',
  branch: '',
};
const company: CompanyForm = {
  license: photo,
  accountProof: photo,
  card: null,
  company: '小满手作',
  taxpayerNo: '9999',
  accountNo: '1234 ',
  branch: ' ',
};

// Two gaps at once show the order of the checks: the bank comes before the holder, and the holder
// before the number.
it.each([
  [{}, { auditType: 3, holder: '林小满', accountNo: '6200', branch: '', bankCode: 'B1' }],
  [{ bank: null, holder: '' }, '请选择所属银行'],
  [{ holder: ' ', number: '' }, '请输入持卡人姓名'],
  [{ number: '' }, '请输入储蓄卡号'],
])('a card with %j', (part, application) => {
  expect(bankCardApplication({ ...card, ...part })).toEqual(application);
});

/**
 * What the company form above becomes once trimmed: '1234 ' loses its blank, and a branch of ' '
 * ends up empty without being refused.
 */
const paid = { holder: '小满手作', taxpayerNo: '9999', accountNo: '1234', branch: '' };

it.each([
  [{}, { auditType: 1, ...paid, license: photo, accountProof: photo }],
  [{ license: null, accountProof: null }, '点击上传营业执照'],
  [{ accountProof: null, company: '' }, '请上传对公户证明/开户许可证'],
  [{ company: ' ' }, '请输入公司名称'],
  [{ taxpayerNo: '' }, '请输入纳税人识别号'],
  [{ accountNo: '' }, '请输入银行账号(对公账户)'],
  [
    { card, accountProof: null },
    { auditType: 3, holder: '林小满', accountNo: '6200', branch: '', bankCode: 'B1', license: photo },
  ],
  [{ card: { ...card, bank: null } }, '请选择所属银行'],
])('a company with %j', (part, application) => {
  expect(companyApplication({ ...company, ...part })).toEqual(application);
});
