/*
 * Checks the readers of many unrelated records against the forms in which their data arrives. The
 * first table hands each JSON to fromJson and compares only the fields named in the expected
 * meaning, though lists must agree in length, which is how dropped entries are noticed. The second
 * table holds input that must throw instead of being patched up, and the last test reads the
 * answer to a sent gift through fromRaw. Rows share no state, so one can be added or moved without
 * touching the others. Their titles carry the index and the JSON, which tells apart rows of the
 * same reader.
 */
import { expect, it } from 'vitest';
import type { RecordReader } from '../../json/record';
import { CommunityPostDto } from './community-post-dto';
import { CommunityTextImageCandidateDto } from './community-text-image-dto';
import { CommunityUserDisplayDto } from './community-user-display-dto';
import { DramaPlaySourceDto } from './drama-play-source-dto';
import {
  FanClubHomeDto,
  FanClubLiveRoomPanelDto,
  FanClubMemberPageDto,
  FanClubMyItemDto,
} from './fan-club-dto';
import { GiftSendResponseDto } from './gift-api';
import { GiftCategoryListResVo } from './gift-category-dto';
import { ImLoginDto } from './im-login-dto';
import { LiveRoomNewInfoVO } from './live-room-new-info-vo';
import { LiveTicketFreeUserCandidateDto } from './live-ticket-dto';
import { LiveRoomInfo, LiveUserLivingRoomData } from './live-user-living-room-data';
import { MallOrderDeliveryPackageDto } from './mall-order-delivery-package-dto';
import { MallOrderDetailDto } from './mall-order-detail-dto';
import { MallOrderInvoiceInfoDto } from './mall-order-invoice-info-dto';
import { MallProdCommDataDto } from './mall-prod-comm-dto';
import { MallProductDetailDto } from './mall-product-detail-dto';
import { MallProductListItemDto } from './mall-product-list-item-dto';
import { MallRefundSummaryDto } from './mall-refund-summary-dto';
import { PartnerInfoDto } from './partner-api';

/**
 * One row gives this address twice, in "subtitles" and as "subTitleUrl", and expects a single
 * subtitle, so the same file must not be listed again; the entry in "ass" format drops out as
 * well. The capital letters and the query are there on purpose: the name must come out as
 * "zh.VTT", without "?v=1", and the type as text/vtt whatever the case of the ending. The row
 * after it has an address with no ending, so its type has to come from the format " SRT ", trimmed
 * and in any case, and its name from the language.
 */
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

  [
    LiveRoomNewInfoVO,
    { onlineCount: 12.7, canWatch: ' YES ', canChat: '2', roomAvailability: 'watchable', publishIntent: 'x' },
    {
      onlineCount: 12,
      canWatch: true,
      canChat: false,
      roomAvailability: 'unknown',
      publishIntent: 'none',
      heatVersion: 0,
      resumeAvailable: null,
    },
  ],
  [
    LiveUserLivingRoomData,
    {
      liveRecordId: 77,
      accountPresence: ' CONNECTED ',
      roomState: '',
      resumeDeadlineAt: 1_714_528_800,
      tag: 'looks',
    },
    {
      recordId: '77',
      accountPresence: 'online',
      roomState: null,
      resumeDeadline: new Date('2024-05-01T02:00:00Z'),
      tag: 3,
    },
  ],
  [
    LiveRoomInfo,
    { currentSessionId: ' ', publisherSessionId: 's1', updateTime: '2024-05-01 10:00:00' },
    { currentSessionId: 's1', endTime: new Date('2024-05-01T02:00:00Z') },
  ],
  [
    LiveTicketFreeUserCandidateDto,
    { uid: 5, prettyNo: '888', isFansTeam: ' TRUE ' },
    { userId: '5', userNo: '888', prettyNo: '888', isFansTeam: true },
  ],
  [
    GiftCategoryListResVo,
    {
      categories: [
        {
          categoryCode: 'fun',
          gifts: [{ giftId: 9, price: '12.9', locked: '1', status: 1, fanClubLevelMin: 3, categoryId: 4 }],
        },
      ],
    },
    {
      categories: [
        {
          categoryId: null,
          gifts: [
            { giftId: '9', price: 12, status: 0, requiredLevel: 3, categoryId: 4, categoryCode: 'fun' },
          ],
        },
      ],
    },
  ],
  [
    FanClubMyItemDto,
    { clubLevel: ' 3 ', currentLevelGrowthValue: 'abc', memberCurrentLevelGrowthValue: 7 },
    { clubLevel: 3, currentLevelGrowthValue: 7 },
  ],
  [
    FanClubMemberPageDto,
    { records: null, list: [{ totalContributionAmount: 12.5 }, 5] },
    { records: [{ totalContributionAmount: '12.5' }] },
  ],
  [FanClubLiveRoomPanelDto, { clubId: 1, currentLevel: 2 }, { overview: { clubId: '1', currentLevel: 2 } }],
  [
    ImLoginDto,
    {
      uid: 1001,
      sdkAppId: ' 1400 ',
      ticketEnabled: 'Yes',
      white: 0,
      runtimeSnapshot: {
        roomId: 7,
        accountPresence: 'online',
        topOnlineUsers: ['x', { userId: '' }, { userId: 7 }],
      },
    },
    {
      uid: '1001',
      token: '',
      sdkAppId: 1400,
      ticketEnabled: null,
      white: false,
      runtimeSnapshot: {
        onlineCount: 0,
        accountPresence: 'unknown',
        topOnlineUsers: [{ userId: '7', nickName: null }],
      },
    },
  ],
  [ImLoginDto, { runtimeSnapshot: { roomId: ' ' } }, { runtimeSnapshot: null }],
])('%# %j', (reader, json, meaning) => expect(reader.fromJson(json)).toMatchObject(meaning));

// These readers refuse a wrong type where others convert it: FanClubHomeDto throws on a
// "clubLevel" of "3", though FanClubMyItemDto above takes " 3 " as 3. For the text image
// candidate, a list has no fields at all, and the first one missed is "candidateId". Once that is
// there, a page without an address fails on "previewUrl"; "url" satisfies that field, so the last
// row gets as far as the width, where 0 is present but invalid. The call sits in a function of its
// own so that expect can catch the error, and the message need only contain the given text.
it.each<[RecordReader<unknown>, json: unknown, message: string]>([
  [PartnerInfoDto, { levelName: 3 }, 'Expected a string as "levelName"'],
  [FanClubHomeDto, { clubLevel: '3' }, 'Expected a number as "clubLevel"'],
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

it('A gift that was sent answers with what is left, or with a bare yes or no', () => {
  // A bare true has no balances to tell of, so the list must be empty, not missing: the expected
  // [] matches only a list of length 0. Callers can then go through the balances without asking
  // which form the answer had.
  expect(GiftSendResponseDto.fromRaw(true)).toMatchObject({ success: true, balanceSnapshots: [] });
  // As text, "0" is truthy in JavaScript, so this fails if the bare answer is merely tested for
  // truth.
  expect(GiftSendResponseDto.fromRaw('0')).toMatchObject({ success: false });
});
