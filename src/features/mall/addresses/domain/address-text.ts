/**
 * Reads an address out of a text as people paste it: with labels, or just written down in some order. What can't be told
 * apart stays in `detail`, where the user sees it.
 */
export interface MallSmartAddressParsed {
  readonly name?: string;
  /** Eleven digits. */
  readonly mobile?: string;
  /** Province, city and district, where they have a label of their own. */
  readonly regionHint?: string;
  readonly detail?: string;
}

export function parseMallSmartAddressText(text: string): MallSmartAddressParsed {
  return readLabelled(text) ?? readLoose(text);
}

// ── with labels ─────────────────────────────────────────────────────────────────────────────────────────────────────

const LABELS =
  '收货人|收件人|姓名|联系人|手机号码|手机号|手机|联系电话|电话|所在地区|地区|详细地址|收货地址|收件地址|详细|地址';
const LABEL = new RegExp(`(${LABELS})\\s*:`, 'g');
/** 姓名张三 电话138…: somebody was in a hurry. */
const BARE_LABEL = new RegExp(`(?<![^\\s,，;；、])(${LABELS})(?=\\s*[^\\s:])`, 'g');
const NAME_LABEL = /(?<![^\s,，;；、])(?:收货人|收件人|姓名|联系人)/;
const BARE_MOBILE_LABEL = /(?:联系)?(?:手机号码|手机号|手机|电话)(?=\s*(?:\+?86[ -]?)?1[3-9])/;

const kinds: readonly (readonly [keyof MallSmartAddressParsed, RegExp])[] = [
  ['name', /人|姓名/],
  ['mobile', /手机|电话/],
  ['regionHint', /地区/],
  ['detail', /./],
];

const withoutEnds = (text: string) => text.replace(/^[\s,，;；、]+|[\s,，;；、]+$/g, '');

function readLabelled(pasted: string): MallSmartAddressParsed | null {
  const plain = pasted.replaceAll('：', ':');
  const isBare = !plain.includes(':') && NAME_LABEL.test(plain) && BARE_MOBILE_LABEL.test(plain);
  const text = isBare ? plain.replace(BARE_LABEL, '$1:') : plain;
  const labels = [...text.matchAll(LABEL)];
  const found: Partial<Record<keyof MallSmartAddressParsed, string>> = {};
  const unlabelled = [text.slice(0, labels[0]?.index)];
  for (const [at, { 0: whole, 1: label = '', index }] of labels.entries()) {
    const value = withoutEnds(text.slice(index + whole.length, labels[at + 1]?.index));
    const kind = kinds.find(([, pattern]) => pattern.test(label))?.[0];
    // Behind a name there may be more: 收件人：张三 138… 浙江省…
    const mobile = kind === 'mobile' || kind === 'name' ? findMobile(value) : null;
    if (mobile) {
      found.mobile = mobile.digits;
      unlabelled.push(value.slice(mobile.to));
    }
    const read = withoutEnds(value.slice(0, mobile?.from));
    if (kind && kind !== 'mobile' && read) found[kind] = read;
  }
  if (Object.keys(found).length === 0) return null;
  // Many label only name and number.
  return found.regionHint || found.detail ? found : { ...readLoose(unlabelled.join(' ')), ...found };
}

// ── without ─────────────────────────────────────────────────────────────────────────────────────────────────────────

function readLoose(pasted: string): MallSmartAddressParsed {
  const text = pasted
    .trim()
    .replace(/^[(（]([\s\S]*)[)）]$/, '$1')
    .replace(BARE_MOBILE_LABEL, ' ');
  const mobile = findMobile(text);
  const parts = (mobile ? `${text.slice(0, mobile.from)} ${text.slice(mobile.to)}` : text)
    .split(/[\s，,;；]+/)
    .filter(Boolean);
  const at = [0, parts.length - 1, mobile ? partsIn(text.slice(0, mobile.from)) - 1 : -1].find((at) =>
    isName(parts[at], at === 0),
  );
  const name = at === undefined ? undefined : parts.splice(at, 1)[0]?.replace(/[·．]/g, '');
  const detail = parts.join(' ');
  return {
    ...(name && { name }),
    ...(mobile && { mobile: mobile.digits }),
    ...(detail && { detail }),
  };
}

const partsIn = (text: string) => text.split(/[\s，,;；]+/).filter(Boolean).length;

const PROVINCE =
  /^(北京|天津|上海|重庆|河北|山西|辽宁|吉林|黑龙江|江苏|浙江|安徽|福建|江西|山东|河南|湖北|湖南|广东|海南|四川|贵州|云南|陕西|甘肃|青海|内蒙古|广西|西藏|宁夏|新疆|香港|澳门|台湾)/;

/** Who stands first may have a longer name than who stands behind an address, whose last part may look like one. */
function isName(part: string | undefined, isFirst: boolean): boolean {
  const letters = part?.replace(/[·．]/g, '') ?? '';
  return (
    /^[\u4e00-\u9fa5]+$/.test(letters) &&
    letters.length >= 2 &&
    (part?.length ?? 0) <= (isFirst || letters !== part ? 8 : 4) &&
    !PROVINCE.test(letters) &&
    !/[省市区县盟旗镇乡村号楼栋幢室层座]$/.test(letters) &&
    !/..(路|街|道|巷|弄|苑|园|城|厦|院|门|站|店|场|中心|单元|小区|花园|公寓|学校|大学|公司)$/.test(letters)
  );
}

// ── the number ──────────────────────────────────────────────────────────────────────────────────────────────────────

interface Mobile {
  readonly digits: string;
  readonly from: number;
  readonly to: number;
}

/** A number that stands alone, whole, in its usual groups or in others. A house number beside it is none of its digits. */
const ALONE = [
  /(?<!\d)(?:\+?86[ -]?)?(1[3-9]\d{9})(?!\d)/,
  /(?<!\d)(?:\+?86[ -]?)?(1[3-9]\d[ -]\d{4}[ -]\d{4})(?!\d)/,
  /(?<!\d)(?:\+?86[ -]?)?(1[3-9](?:[ -]*\d){9})(?!\d)/,
];
/** Else whatever stands between the digits. */
const SCATTERED = /(1\D*[3-9](?:\D*\d){9})/;

function findMobile(text: string): Mobile | null {
  for (const pattern of [...ALONE, SCATTERED]) {
    const match = pattern.exec(text);
    if (match?.[1])
      return {
        digits: match[1].replace(/\D/g, ''),
        from: match.index,
        to: match.index + match[0].length,
      };
  }
  return null;
}
