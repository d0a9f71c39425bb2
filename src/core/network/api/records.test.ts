import { expect, it } from 'vitest';
import type { RecordReader } from '../../json/record';
import { CommunityPostDto } from './community-post-dto';
import { CommunityTextImageCandidateDto } from './community-text-image-dto';
import { CommunityUserDisplayDto } from './community-user-display-dto';
import { DramaPlaySourceDto } from './drama-play-source-dto';
import { MallOrderDeliveryPackageDto } from './mall-order-delivery-package-dto';
import { MallOrderDetailDto } from './mall-order-detail-dto';
import { MallOrderInvoiceInfoDto } from './mall-order-invoice-info-dto';
import { MallProdCommDataDto } from './mall-prod-comm-dto';
import { MallProductDetailDto } from './mall-product-detail-dto';
import { MallProductListItemDto } from './mall-product-list-item-dto';
import { MallRefundSummaryDto } from './mall-refund-summary-dto';
import { PartnerInfoDto } from './partner-api';

const vtt = 'https://a.test/x/zh.VTT?v=1';

/** The forms in which the service sends the same thing, and what they mean. */
it.each<[RecordReader<unknown>, json: object, meaning: object]>([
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
  [MallOrderInvoiceInfoDto, { fileUrl: '', fileInfo: { path: ' /a.pdf ' } }, { filePath: '/a.pdf' }],
  [MallOrderInvoiceInfoDto, { fileId: '123' }, { filePath: '', fileId: '123' }],

  [
    CommunityPostDto,
    { level: null, prettyNo: ' ' },
    { liked: null, level: null, prettyNo: null, postId: '0' },
  ],
  [
    CommunityPostDto,
    { liked: null, level: 'x', mediaList: [1, { url: 'a' }] },
    { liked: false, level: 0, mediaList: [{ url: 'a', id: '0', mediaType: 'image' }] },
  ],
  [
    CommunityUserDisplayDto,
    { gender: null, sex: 'F', signature: null, bio: 'hi' },
    { gender: 0, signature: 'hi' },
  ],
  [CommunityUserDisplayDto, { sex: 'f' }, { gender: 2, level: null }],
  [
    DramaPlaySourceDto,
    {
      appId: 'abc',
      subtitles: [{ fileUrl: vtt }, { url: 'https://a.test/a.ass', format: 'ass' }],
      subTitleUrl: vtt,
    },
    { appId: null, subtitles: [{ name: 'zh.VTT', mimeType: 'text/vtt', isDefault: false }] },
  ],
  [
    DramaPlaySourceDto,
    { subtitleUrl: 'https://a.test/b', subtitleFormat: ' SRT ', subtitleLanguage: 'zh' },
    { subtitles: [{ name: 'zh', mimeType: 'text/x-subrip', isDefault: true }] },
  ],
])('%# %j', (reader, json, meaning) => expect(reader.fromJson(json)).toMatchObject(meaning));

it.each<[RecordReader<unknown>, json: unknown, message: string]>([
  [PartnerInfoDto, { levelName: 3 }, 'Expected a string as "levelName"'],
  [CommunityTextImageCandidateDto, [], '文字生图响应缺少必填字段: candidateId'],
  [
    CommunityTextImageCandidateDto,
    { candidateId: 1, pages: [{ width: 1 }] },
    '文字生图响应缺少必填字段: previewUrl',
  ],
  [
    CommunityTextImageCandidateDto,
    { candidateId: 1, pages: [{ url: 'a', width: 0 }] },
    '文字生图响应字段无效: width',
  ],
])('%# %j is refused', (reader, json, message) => expect(() => reader.fromJson(json)).toThrow(message));
