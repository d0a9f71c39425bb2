/*
 * Checks what a repeated purchase puts in its draft and which stored address it goes to. The draft
 * cases change one order line or the product and compare just the fields they name. The address
 * cases set two stored addresses against the one in the order and compare the id chosen.
 */
import { describe, expect, it } from 'vitest';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import { MallShippingAddress } from '../../shop/domain/address';
import { buildRebuyDraft, resolveRebuyAddress } from './rebuy';

/**
 * The default stock of 3 is what cuts an order of 5 down to 3.
 */
const choice = (skuId: string, label: string, stock = 3) => ({
  skuId,
  label,
  stock,
  price: 10,
  specValues: {},
  pic: '',
});
/**
 * Variant a has a full-width slash and spaces in its label, so matching it by name also tests the
 * clean-up of the text. Variant b is the usual one.
 */
const product = {
  prodId: '1',
  shopId: '2',
  selectedSkuId: 'b',
  mold: 0,
  skuChoices: [choice('a', '红色 ／ XL'), choice('b', '蓝色/XL')],
};

describe('Buying again takes', () => {
  it.each([
    ['the very variant', { skuId: 'b' }, {}, { skuId: 'b', quantity: 1 }],
    ['one of the same name', { skuId: 'old', properties: '颜色:红色;尺码:XL' }, {}, { skuId: 'a' }],
    ['the usual one', { skuId: 'old' }, {}, { skuId: 'b' }],
    [
      'another when it is sold out',
      { skuId: 'a' },
      { skuChoices: [choice('a', '', 0), choice('c', '')] },
      { skuId: 'c' },
    ],
    ['as many as there are', { skuId: 'a', prodCount: 5 }, {}, { quantity: 3 }],
    ['what can’t be sent without sending it', {}, { mold: 1 }, { dvyType: 3 }],
    ['nothing when nothing is left', {}, { skuChoices: [choice('a', '', 0)] }, null],
  ])('%s', (_, line, changed, expected) => {
    // Fields of the case override the defaults, so an empty line still buys one of product 1.
    const order = MallOrderDetailDto.fromJson({ orderItemDtos: [{ prodId: '1', prodCount: 1, ...line }] });
    const draft = buildRebuyDraft(order, order.orderItemDtos[0] as never, { ...product, ...changed });
    if (expected) expect(draft).toMatchObject(expected);
    else expect(draft).toBeNull();
  });
});

describe('Where an order went before', () => {
  const stored = (addrId: string, fields: object) => MallShippingAddress.fromJson({ addrId, ...fields });
  // It stands second in the list below, yet commonAddr 1 puts it first when nothing else matches
  // well enough.
  const usual = stored('1', { commonAddr: 1, addr: '春晓街1号' });
  // Against address 2 the cases score 3 for name and mobile, 2 for the street and 1 for the name.
  // Only the first reaches the threshold; the street fails as a whole address because the order
  // lacks the province.
  it.each([
    ['the same person, who has moved', { receiver: '林', mobile: '139', addr: 'x' }, '2'],
    ['only the same street', { addr: '和平里 2号' }, '1'],
    ['somewhere else', { receiver: '林', addr: 'x' }, '1'],
  ])('%s', (_, userAddrDto, addrId) => {
    const order = MallOrderDetailDto.fromJson({ userAddrDto });
    const known = [
      stored('2', { receiver: '林', mobile: '139', province: '浙江', addr: '和平里2号' }),
      usual,
    ];
    expect(resolveRebuyAddress(known, order)?.addrId).toBe(addrId);
  });
});
