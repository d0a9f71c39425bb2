/*
 * Checks how product, order and address cards are read from JSON texts: other apps' field names,
 * numbers written as texts, and the texts that must give null.
 */
import { describe, expect, it } from 'vitest';
import { orderToAskAbout, productPayload, productToAskAbout, readAddressCard } from './message-cards';

const json = JSON.stringify;

describe('what is asked about', () => {
  it('is read from what other apps call otherwise, with numbers as texts', () => {
    // Each oddity has its counterpart below: 9 becomes '9', the spaces round the title go, '12.5'
    // becomes a number, 3.8 is cut to 3 and a blank skuId becomes null.
    const product = productToAskAbout(
      json({ prodId: 9, title: ' 围巾 ', spec: '红', price: '12.5', prodCount: 3.8, skuId: ' ' }),
    );
    expect(product).toEqual({
      prodId: '9',
      skuId: null,
      prodName: '围巾',
      pic: '',
      properties: '红',
      prodCount: 3,
      price: 12.5,
    });
    // The payload leaves out a null skuId, and reading it again must bring the same null back.
    expect(productToAskAbout(productPayload(product as NonNullable<typeof product>))).toEqual(product);
    expect(orderToAskAbout(json({ orderNumber: ' 77 ', price: 9.9 }))).toMatchObject({
      orderNumber: '77',
      unitPrice: 9.9,
      totalCount: 1,
      actualTotal: 0,
    });
  });

  // The last two are objects, but one has a blank prodId and the other no name.
  it.each(['', 'words', '[]', '3', json({ prodId: ' ', prodName: 'a' }), json({ prodId: 1 })])(
    '%j is no product, and no order',
    (payload) => {
      expect([productToAskAbout(payload), orderToAskAbout(payload)]).toEqual([null, null]);
    },
  );

  it('no parcel finds an address without a street', () => {
    const address = { userName: '李', userMobile: '138', address: '光明路 1 号' };
    expect(readAddressCard(json(address))).toMatchObject({ receiver: '李', addr: '光明路 1 号' });
    expect(readAddressCard(json({ ...address, address: '' }))).toBeNull();
  });
});
