import { isJsonObject } from '../../../json/json-object';
import { from, id, many, type RecordOf, record, trimmed } from '../../../json/record';
import { type ApiOf, get } from '../endpoint';
import { MallOrderDeliveryPackageDto } from './mall-order-delivery-package-dto';

/** A carrier that takes returned goods. */
export const MallDeliveryCompanyDto = record({
  id: from(['dvyId', 'deyId', 'id'], id),
  name: from(['dvyName', 'deyName', 'name'], trimmed),
});
export type MallDeliveryCompanyDto = RecordOf<typeof MallDeliveryCompanyDto>;

export const mallDeliveryRows = {
  listDeliveryCompanies: get('/p/delivery/list', {
    query: ({ dvyName = '' }: { dvyName?: string }) => ({
      current: 1,
      size: 20,
      dvyName: dvyName.trim() || undefined,
      status: 1,
    }),
    read: (data) => many(MallDeliveryCompanyDto)(isJsonObject(data) ? data.records : data),
  }),
  /** The parcels of an order. */
  orderInfo: get('/p/myDelivery/orderInfo/{orderNumber}', { read: many(MallOrderDeliveryPackageDto) }),
};

export type MallDeliveryApi = ApiOf<typeof mallDeliveryRows>;
