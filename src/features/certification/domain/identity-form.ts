import { IdCardValidator } from '@/core/format/id-card-validator';
import { pick } from '@/core/l10n/pick';
import type { LocalFile } from '@/shared/files/local-file';

/** A person's papers as far as they have been filled in. */
export interface IdentityForm {
  readonly name: string;
  readonly number: string;
  readonly portrait: LocalFile | null;
  readonly emblem: LocalFile | null;
}

export type CompleteIdentity = { readonly [Field in keyof IdentityForm]: NonNullable<IdentityForm[Field]> };

/** Ready to be sent, or the first thing that is missing. */
export function completeIdentity({ portrait, emblem, ...typed }: IdentityForm): CompleteIdentity | string {
  const name = typed.name.trim();
  const number = typed.number.trim().toUpperCase();
  if (!name) return pick('请输入姓名', 'Please enter your name');
  if (!number) return pick('请输入身份证号', 'Please enter your ID card number');
  if (IdCardValidator.validate(number))
    return pick('请输入正确的身份证号', 'Please enter a valid ID card number');
  if (!portrait) return pick('请上传身份证人像面', 'Please upload the front of your ID');
  if (!emblem) return pick('请上传身份证国徽面', 'Please upload the back of your ID');
  return { name, number, portrait, emblem };
}
