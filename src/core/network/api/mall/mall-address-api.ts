import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { text } from '../../../json/record';
import type { MadeAgain } from '../call-number';
import { type ApiOf, get, post, put, remove } from '../endpoint';

const digits = ['addrId', 'provinceId', 'cityId', 'areaId'];

/** The user's shipping addresses, as the service keeps them. */
export const mallAddressRows = {
  list: get('/p/address/list', {
    query: ({ isDefaultFirst }: { isDefaultFirst: boolean }) => ({ isDefaultFirst }),
    read: (data): readonly unknown[] => (Array.isArray(data) ? data : []),
  }),
  addAddr: post('/p/address/addAddr', {
    happensOnce: true,
    body: ({ callNumber: _, ...address }: MadeAgain & JsonObject): JsonObject => address,
    digits,
    read: text,
  }),
  updateAddr: put('/p/address/updateAddr', {
    body: (address: JsonObject) => address,
    digits,
    read: text,
  }),
  addrInfo: get('/p/address/addrInfo/{addrId}', {
    read: (data): JsonObject => (isJsonObject(data) ? data : {}),
  }),
  deleteAddr: remove('/p/address/deleteAddr/{addrId}', { sameWhenAskedAgain: true }),
  setDefault: put('/p/address/defaultAddr/{addrId}'),
};

export type MallAddressApi = ApiOf<typeof mallAddressRows>;
