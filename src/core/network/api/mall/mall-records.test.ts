/*
 * Pairs a DTO with raw JSON and with the fields that reading it must give, and leaves the
 * comparing to testReadings. The expected objects name only the fields that a case is about, so a
 * DTO can gain a field without touching them. The inputs are deliberately untidy: numbers as
 * texts, a broken JSON text, an object where a list belongs, two spellings of one field.
 */
import { testReadings } from '../test-records';
import { MallOrderDeliveryPackageDto } from './mall-order-delivery-package-dto';
import { MallOrderDetailDto } from './mall-order-detail-dto';
import { MallOrderInvoiceInfoDto } from './mall-order-invoice-info-dto';
import { MallProdCommDataDto } from './mall-prod-comm-dto';
import { MallProductDetailDto } from './mall-product-detail-dto';
import { MallProductListItemDto } from './mall-product-list-item-dto';
import { MallRefundSummaryDto } from './mall-refund-summary-dto';

// Three cases lean on fallbacks. The delivery mode '{' can't be decoded, so deliveryModeVO is read
// in its place. In the property map ' 颜色 ' loses its spaces, while the nameless entry and 尺码,
// which has no values, are dropped; the 5 among the variants is dropped as well. In the first
// refund items is empty, so orderItem becomes the only line, at 9.9 since its price is null;
// senderName fills buyerContact but isn't a field of returnLogistics, which therefore stays null.
testReadings([
  [
    MallProductListItemDto,
    { prodId: 1001, price: '9.9', soldNum: 12.7 },
    { prodId: '1001', price: 9.9, soldNum: 12, status: 1, brief: null },
  ],
  [
    MallProductDetailDto,
    { deliveryMode: '{"hasCityDelivery":1}' },
    { deliveryMode: { hasCityDelivery: true } },
  ],
  [
    MallProductDetailDto,
    { deliveryMode: '{', deliveryModeVO: { hasUserPickUp: 'true' } },
    { deliveryMode: { hasUserPickUp: true } },
  ],
  [
    MallProductDetailDto,
    {
      imgs: 'a, ,b,',
      propertyMap: { ' 颜色 ': ['红', ''], '': ['x'], 尺码: [] },
      skuList: [{ priceFee: '3' }, 5],
    },
    {
      imgs: ['a', 'b'],
      propertyMap: { 颜色: ['红'] },
      skuList: [{ price: 3, stocks: null, propertyMap: null }],
    },
  ],
  [MallProdCommDataDto, { positiveRating: '98.5%' }, { positiveRating: 98, prodCommDtoPage: { size: 10 } }],
  [MallProdCommDataDto, { positiveRating: -3 }, { positiveRating: 0 }],
  [MallOrderDetailDto, { orderInvoiceList: [{ headerType: 1 }] }, { invoice: { headerType: 1 } }],
  [MallOrderDetailDto, { headerName: '林' }, { invoice: { headerName: '林' } }],
  [
    MallOrderDetailDto,
    { status: '3', actualTotal: '12.50', orderItemDtos: {} },
    { invoice: null, status: 3, actualTotal: 12.5, orderItemDtos: [] },
  ],
  [
    MallOrderDeliveryPackageDto,
    { orderNumber: '9', dvyFlowId: '9', expressNo: 'E', deliveryDto: { dvyFlowId: 'D' } },
    { deliveryDto: { flowId: 'E' } },
  ],
  [MallOrderDeliveryPackageDto, { deliveryDto: 'none' }, { deliveryDto: null }],
  [
    MallRefundSummaryDto,
    {
      items: [],
      orderItem: { price: null, actualTotal: 9.9, skuName: '红;L' },
      refundDelivery: { senderName: '林' },
    },
    {
      items: [{ price: 9.9, specText: '红 / L' }],
      buyerContact: { name: '林', mobile: '', addr: '' },
      returnAddress: null,
      returnLogistics: null,
    },
  ],
  [
    MallRefundSummaryDto,
    { returnAddress: { receiverName: '店', receiverAddr: '仓' } },
    { returnAddress: { name: '店', mobile: '', addr: '仓' } },
  ],
  [MallOrderInvoiceInfoDto, { fileUrl: '', fileInfo: { path: ' /a.pdf ' } }, { filePath: '/a.pdf' }],
  [MallOrderInvoiceInfoDto, { fileId: '123' }, { filePath: '', fileId: '123' }],
]);
