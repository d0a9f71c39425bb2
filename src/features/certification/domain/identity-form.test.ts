import { beforeAll, expect, it } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';
import { fileOf } from '@/shared/files/local-file';
import { completeIdentity } from './identity-form';

beforeAll(() => setLanguage('zh'));

const photo = fileOf('a.jpg', new Blob(['a']));
const full = { name: ' 林小满 ', number: ' 99010120000307002x ', portrait: photo, emblem: photo };

it.each([
  [{ name: '  ' }, '请输入姓名'],
  [{ number: ' ' }, '请输入身份证号'],
  [{ number: '990101200003070021' }, '请输入正确的身份证号'],
  [{ portrait: null }, '请上传身份证人像面'],
  [{ emblem: null }, '请上传身份证国徽面'],
])('of a form without %j says: %s', (part, fault) => {
  expect(completeIdentity({ ...full, number: '990101200003070029', ...part })).toBe(fault);
});

it('sends a number as it was checked', () => {
  const number = ' 11010519491231002x ';
  expect(completeIdentity({ ...full, number })).toEqual({
    ...full,
    name: '林小满',
    number: '11010519491231002X',
  });
});
