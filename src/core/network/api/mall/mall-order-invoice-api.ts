import type { JsonObject } from '../../../json/json-object';
import { flag, one } from '../../../json/record';
import { type ApiOf, get, post, put, remove } from '../endpoint';
import { MallOrderInvoiceInfoDto } from './mall-order-invoice-info-dto';

const asked = { sameWhenAskedAgain: true as const, read: flag, empty: () => false };
const application = { ...asked, body: (invoice: JsonObject) => invoice, digitsIfWhole: ['orderInvoiceId'] };

/** What changes an invoice answers whether the shop takes it. */
export const mallOrderInvoiceRows = {
  info: get('/p/orderInvoice/info/{orderInvoiceId}', { read: one(MallOrderInvoiceInfoDto) }),
  apply: post('/p/orderInvoice', application),
  reissue: put('/p/orderInvoice', application),
  cancel: remove('/p/orderInvoice/{orderInvoiceId}', asked),
};

export type MallOrderInvoiceApi = ApiOf<typeof mallOrderInvoiceRows>;
