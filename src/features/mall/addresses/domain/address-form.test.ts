/*
 * Checks how a pasted text becomes the fields of an address form, and which faults a form has.
 * Names, numbers and places are combined with many ways of writing them down, and each text is
 * read against the area table of the simulated service. Smaller tables cover odd texts, a failing
 * area lookup and the limits of `faultsIn`.
 */
import { expect, it } from 'vitest';
import { areas } from '../../../../../service/world/mall/areas';
import { World } from '../../../../../service/world/world';
import { faultsIn, noRegion, readPastedAddress } from './address-form';
import type { ListAreas } from './region';

const everywhere = new World().get(areas);
/**
 * Parent ids are compared as strings because the lookup begins with '0' for the provinces and then
 * passes on each `areaId`.
 */
const listAreas: ListAreas = async (parentId) =>
  everywhere
    .filter((area) => String(area.parentId) === parentId)
    .map(({ id, name }) => ({ areaId: String(id), areaName: name }));

/**
 * Waits for the place and puts it beside name and number. When the text says nothing of a place,
 * `place` is null and the spread adds no keys.
 */
const read = async (text: string, list = listAreas) => {
  const { place, ...person } = readPastedAddress(text, list);
  return { ...person, ...(await place) };
};

/**
 * 阿依古丽·买买提 has eight characters with its dot, exactly the longest `isName` accepts. The dot also
 * allows that length at the end of a text, where plain names may have four.
 */
const names = ['张三', '李晓明', '欧阳小雨', '阿依古丽·买买提', '王女士', '路宁', '江山'];
const mobiles = ['13812345678', '138 1234 5678', '138-1234-5678', '+86 13812345678', '86-138-1234-5678'];
/**
 * 上海市 has no city here, so the lookup must take the only one listed. 四川, 成都 and 武侯 are short forms
 * that must still find the full names.
 */
const places = [
  ['浙江省', '杭州市', '余杭区', '清风西路96号3幢2单元501室'],
  ['广东省', '深圳市', '南山区', '科技园13号'],
  ['上海市', '', '浦东新区', '梧桐大道10号15-2-301'],
  ['广西壮族自治区', '南宁市', '青秀区', '木棉大道13号1501'],
  ['北京市', '北京市', '朝阳区', '桂花路9号院17-3-2'],
  ['江苏省', '苏州市', '昆山市', '花桥镇望江大道 18弄 7 号'],
  ['四川', '成都', '武侯', '望江南路四段3号云朵广场1栋1806'],
] as const;
/**
 * The ways without any label go through `readLoose`. Those that label name or number but not the
 * address use both readers, and 姓名… 电话… 地址… without colons first gets colons put in.
 */
const ways: readonly ((name: string, mobile: string, region: string, street: string) => string)[] = [
  (name, mobile, region, street) => `${name} ${mobile} ${region}${street}`,
  (name, mobile, region, street) => `${name}，${mobile}，${region} ${street}`,
  (name, mobile, region, street) => `${name}${mobile}${region}${street}`,
  (name, mobile, region, street) => `${mobile} ${name} ${region}${street}`,
  (name, mobile, region, street) => `${region}${street}，${name}，${mobile}`,
  (name, mobile, region, street) => `${region}${street} ${mobile} ${name}`,
  (name, mobile, region, street) => `${name}\n${mobile}\n${region}\n${street}`,
  (name, mobile, region, street) => `(${name}, ${mobile}, ${region}${street})`,
  (name, mobile, region, street) => `收件人：${name} 电话：${mobile} 地址：${region}${street}`,
  (name, mobile, region, street) => `收件人：${name} ${mobile} ${region}${street}`,
  (name, mobile, region, street) => `收件人：${name}，${mobile} 地址：${region}${street}`,
  (name, mobile, region, street) => `姓名${name} 电话${mobile} 地址${region}${street}`,
  (name, mobile, region, street) => `收货人：${name} 手机：${mobile} ${region}${street}`,
  (name, mobile, region, street) => `${region}${street} 收件人：${name}，电话：${mobile}`,
  (name, mobile, region, street) => `${name} ${region}${street} 联系电话${mobile}`,
  (name, mobile, region, street) =>
    `收货人: ${name}\r\n手机号码: ${mobile}\r\n所在地区: ${region}\r\n详细地址: ${street}`,
];
/**
 * Blanks and · are removed on both sides of a comparison: the region lookup drops blanks from the
 * street, and a name loses its dot when read loosely but keeps it behind a label.
 */
const without = (text = '', pattern = /[\s·]/g) => text.replace(pattern, '');

it('reads what people paste, in whatever order they write it', async () => {
  const wrong: string[] = [];
  let texts = 0;
  for (const [at, way] of ways.entries())
    for (const [nth, [province, city, district, street]] of places.entries())
      for (const [half, mobile] of mobiles.entries()) {
        // With seven names and seven places, each way and number meets every name once across the
        // places.
        const name = names[(at + nth + half) % names.length] as string;
        // An empty city is left out. The parts are joined without blanks when `nth + half` is odd,
        // with blanks otherwise.
        const region = [province, city, district].filter(Boolean).join((nth + half) % 2 ? '' : ' ');
        const text = way(name, mobile, region, street);
        const found = await read(text);
        texts++;
        // Region names need only begin as written, since 武侯 is answered by the full name of the
        // district.
        const isRight =
          without(found.receiver) === without(name) &&
          found.mobile === '13812345678' &&
          found.area?.startsWith(district) &&
          found.province?.startsWith(province) &&
          without(found.addr) === without(street);
        if (!isRight) wrong.push(`${text} → ${JSON.stringify(found)}`);
      }
  expect(wrong).toEqual([]);
  // Guards against an empty table, which would leave `wrong` empty as well. Sixteen ways, seven
  // places and five numbers make 560 texts.
  expect(texts).toBeGreaterThan(100);
});

// In the first text the patterns for a number standing alone must come before the scattered one,
// which would start at 13号 and read 13138123456. The dotted number is found only by the scattered
// one. A region is filled in only when found down to the district, so 没有区 leaves the whole text in
// `addr`. Tom isn't in Chinese letters and is therefore not taken for a name; standing in front,
// it also keeps the region from being found.
it.each([
  // A house number joins no phone number.
  ['科技园13号 13812345678', { mobile: '13812345678', addr: '科技园13号' }],
  ['张三，1.3.8.1.2.3.4.5.6.7.8', { receiver: '张三', mobile: '13812345678' }],
  ['电话: 没有\n张三 广东深圳南山科技园', { area: '', addr: expect.stringContaining('科技园') }],
  ['地区：\n详细: 和平里7号', { area: '', addr: '和平里7号' }],
  ['广东省深圳市没有区1号', { ...noRegion, addr: '广东省深圳市没有区1号' }],
  [
    'Tom 13812345678 广东省深圳市南山区科技园1号',
    { mobile: '13812345678', addr: expect.stringMatching(/^Tom/) },
  ],
  ['13812345678', { mobile: '13812345678' }],
])('%j fills %j', async (text, expected) => {
  expect(await read(text)).toMatchObject(expected);
});

// Name and number need no lookup and are read all the same; the rejected lookup counts as no
// region found.
it('a line that is down leaves the text to the user', async () => {
  const found = await read('张三 13812345678 浙江省杭州市余杭区清风西路', () =>
    Promise.reject(new Error('offline')),
  );
  expect(found).toMatchObject({ receiver: '张三', area: '', addr: '浙江省杭州市余杭区清风西路' });
});

// Blanks within a number are allowed. 和平里7 has four characters and the limit is five, which 和平里7号
// just meets. An empty field is `missing` and gets no second fault.
it.each([
  [{}, {}],
  [{ mobile: '138 1234 5678' }, {}],
  [{ mobile: '12812345678' }, { mobile: 'invalid' }],
  [
    { receiver: ' ', mobile: '', area: '', addr: '' },
    { receiver: 'missing', mobile: 'missing', area: 'missing', addr: 'missing' },
  ],
  [{ addr: '和平里7' }, { addr: 'tooShort' }],
])('an address with %j has the faults %j', (change, faults) => {
  // `areaId` is still '0' here: `faultsIn` looks at the name of the area, not its id.
  const good = { ...noRegion, receiver: '张三', mobile: '13812345678', area: '余杭区', addr: '和平里7号' };
  expect(faultsIn({ ...good, ...change })).toEqual(faults);
});
