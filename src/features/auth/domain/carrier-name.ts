import { pick } from '@/core/l10n/pick';

const carriers: readonly {
  readonly name: () => string;
  /** Part of its Chinese name, and the codes that stand for it. */
  readonly word: string;
  readonly codes: readonly string[];
}[] = [
  { name: () => pick('中国移动', 'China Mobile'), word: '移动', codes: ['cmcc', 'mobile', 'chinamobile'] },
  { name: () => pick('中国联通', 'China Unicom'), word: '联通', codes: ['cucc', 'unicom', 'chinaunicom'] },
  { name: () => pick('中国电信', 'China Telecom'), word: '电信', codes: ['ctcc', 'telecom', 'chinatelecom'] },
  {
    name: () => pick('中国广电', 'China Broadnet'),
    word: '广电',
    codes: ['cbn', 'cbcc', 'broadnet', 'chinabroadnet', 'guangdian'],
  },
];

/** How people call the carrier that the SDK names in one way or another. */
export function carrierName(named: string | null): string {
  const text = named ?? '';
  const code = text.toLowerCase().replace(/[\s_-]/g, '');
  const known =
    carriers.find(({ word }) => text.includes(word)) ?? carriers.find(({ codes }) => codes.includes(code));
  return known?.name() ?? pick('运营商', 'Carrier');
}
