/*
 * Describes the data that ticket calls and room details bring back: tickets on sale, room
 * settings, permissions, free entry and sales figures. Each constant is a reader that converts raw
 * fields, and the type of the same name is derived from it, so the two can't drift apart. Shared
 * price and type fields are spread into several records, and larger records nest smaller ones
 * through `many`. Where the service uses several names for one thing, `from` lists them in order
 * of preference.
 */
import {
  filled,
  from,
  id,
  int,
  many,
  type RecordOf,
  real,
  record,
  text,
  trimmedFlag,
  whole,
} from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { genderOfWord } from './live-audience-dto';

/** What a ticket costs, and what it lets in to. */
const price = { payAssetCode: text, payAssetAmount: whole, diamondPrice: whole, validDurationSeconds: whole };
/**
 * Spread into the option and config records. The room setting takes just `price`, as it names its
 * ticket kind in a single typeCode field. A field written after a spread would replace a shared
 * one of the same name.
 */
const type = { ticketTypeCode: text, ticketTypeName: text, categoryCode: text, categoryName: text };

/** A ticket that a room sells. */
export const LiveTicketOptionDto = record({
  ...type,
  ...price,
  configId: text,
  priceName: text,
  validDurationHours: real,
  singleBase: trimmedFlag,
});
/**
 * validDurationHours may have a fraction, while validDurationSeconds from `price` is cut to a
 * whole number.
 */
export type LiveTicketOptionDto = RecordOf<typeof LiveTicketOptionDto>;

/** A kind of ticket that an anchor can sell: for one broadcast ("SINGLE"), or for a month ("MONTHLY"). */
export const LiveTicketConfigDto = record({
  ...type,
  ...price,
  id: from(['id', 'configId'], text),
  priceName: text,
  baseTypeCode: text,
  baseTypeName: text,
  payAssetName: text,
  description: text,
  /** 1 for one that is on sale. */
  status: whole,
  sortOrder: whole,
  createTime: parseBackendDateTime,
  updateTime: parseBackendDateTime,
});
/**
 * id falls back to configId, so code that handles configs can rely on one field whichever name the
 * service used.
 */
export type LiveTicketConfigDto = RecordOf<typeof LiveTicketConfigDto>;

/** What an anchor asks of the room's viewers. */
export const LiveTicketRoomSettingDto = record({
  ...price,
  id: text,
  roomId: text,
  ticketEnabled: whole,
  ticketConfigId: text,
  typeCode: text,
  priceName: text,
  customPrice: whole,
  allowCustomPrice: whole,
  ticketOptions: many(LiveTicketOptionDto),
  monthlyTicketConfigId: text,
  monthlyTicketVersion: whole,
  previewDurationSeconds: whole,
  createTime: parseBackendDateTime,
  updateTime: parseBackendDateTime,
});
/**
 * ticketEnabled and allowCustomPrice are numbers here, not booleans, so comparing them with true
 * would never match.
 */
export type LiveTicketRoomSettingDto = RecordOf<typeof LiveTicketRoomSettingDto>;

/**
 * `id` is shorthand for the imported reader of that name; the other records here read their ids as
 * text.
 */
export const LiveTicketPriceTierOptionDto = record({
  id,
  description: text,
  payAssetAmount: whole,
  payAssetCode: text,
  sortOrder: whole,
});
export type LiveTicketPriceTierOptionDto = RecordOf<typeof LiveTicketPriceTierOptionDto>;

/** What an anchor can choose from before going live. */
export const LiveTicketStartOptionsDto = record({
  priceTierOptions: many(LiveTicketPriceTierOptionDto),
  // Anything but an array, null included, gives an empty list. Entries are converted, not
  // filtered, so [30, 12.7] becomes [30, 12] and positions are kept.
  previewDurationOptions: (value): readonly number[] => (Array.isArray(value) ? value.map(whole) : []),
  defaultPreviewDurationSeconds: whole,
});
export type LiveTicketStartOptionsDto = RecordOf<typeof LiveTicketStartOptionsDto>;

/** Whether the viewer has a ticket. */
export const LiveTicketPermissionDto = record({
  hasPermission: trimmedFlag,
  typeCode: text,
  orderNo: text,
  startTime: parseBackendDateTime,
  expireTime: parseBackendDateTime,
  remainingSeconds: whole,
});
export type LiveTicketPermissionDto = RecordOf<typeof LiveTicketPermissionDto>;

/** How long the viewer may still watch without a ticket. */
export const LiveTicketPreviewDurationDto = record({
  roomId: text,
  recordId: text,
  living: trimmedFlag,
  ticketEnabled: trimmedFlag,
  hasPermission: trimmedFlag,
  previewDurationSeconds: whole,
  remainingPreviewSeconds: whole,
});
/**
 * Flags go through trimmedFlag, so living, ticketEnabled and hasPermission are real booleans,
 * unlike ticketEnabled in the room setting.
 */
export type LiveTicketPreviewDurationDto = RecordOf<typeof LiveTicketPreviewDurationDto>;

/** Somebody whom the anchor may let in without a ticket. */
export const LiveTicketFreeUserCandidateDto = record({
  userId: from(['userId', 'uid', 'id'], text),
  uid: from(['uid', 'userId'], text),
  nickName: from(['nickName', 'nickname', 'name'], text),
  pic: from(['pic', 'avatar'], text),
  gender: from(['sex', 'gender'], genderOfWord),
  level: whole,
  levelType: whole,
  userNo: from(['userNo', 'prettyNo'], text),
  prettyNo: filled,
  isFansTeam: trimmedFlag,
  isSupervisor: trimmedFlag,
  freeGranted: trimmedFlag,
});
/**
 * Fallbacks run field by field: { uid: 5, prettyNo: '888' } gives userId '5' and userNo '888',
 * while prettyNo keeps '888' as well. userId and uid each accept the other's name, so one of them
 * in the data is enough to fill both.
 */
export type LiveTicketFreeUserCandidateDto = RecordOf<typeof LiveTicketFreeUserCandidateDto>;

/** Somebody who is let in without a ticket. */
export const LiveTicketFreeUserDto = record({
  userId: text,
  nickName: text,
  pic: text,
  userNo: text,
  prettyNo: filled,
  grantSource: text,
  freeDurationOptionId: text,
  grantVersion: whole,
  period: text,
  periodLabel: text,
  periodStart: parseBackendDateTime,
  periodEnd: parseBackendDateTime,
  status: whole,
});
/**
 * prettyNo is null when blank, so a display name or number built from it needs a fallback such as
 * userNo.
 */
export type LiveTicketFreeUserDto = RecordOf<typeof LiveTicketFreeUserDto>;

/** For how long; code "0" is for ever. */
export const LiveTicketFreeDurationOptionDto = record({ id: text, dictCode: text, dictLabel: text });
export type LiveTicketFreeDurationOptionDto = RecordOf<typeof LiveTicketFreeDurationOptionDto>;

/**
 * One user whom a batch grant passed over, with the service's reason as plain text.
 */
export const LiveTicketFreeGrantSkippedDto = record({ userId: text, reason: text });

/**
 * The batch call also reads this from {} when there is no usable data, so each field must cope
 * with being absent.
 */
export const LiveTicketFreeGrantBatchResDto = record({
  successCount: int,
  skipped: many(LiveTicketFreeGrantSkippedDto),
});
export type LiveTicketFreeGrantBatchResDto = RecordOf<typeof LiveTicketFreeGrantBatchResDto>;

/** Somebody who has paid for the running broadcast. */
export const LiveTicketSessionPaidUserDto = record({
  orderId: text,
  userId: text,
  nickName: text,
  pic: text,
  gender: from(['sex'], genderOfWord),
  level: whole,
  levelType: whole,
  userNo: text,
  prettyNo: filled,
  payAssetCode: text,
  payAssetAmount: whole,
  payAssetName: text,
  payTime: parseBackendDateTime,
});
/**
 * gender is read from `sex` alone; the candidate record also accepts `gender`.
 */
export type LiveTicketSessionPaidUserDto = RecordOf<typeof LiveTicketSessionPaidUserDto>;

/**
 * Covers single tickets; monthly ones have their own record and call. Revenue is a whole number,
 * so any fraction sent would be cut off: 12.7 becomes 12.
 */
export const LiveTicketSessionTicketStatisticsDto = record({
  recordId: text,
  ticketBuyerCount: whole,
  ticketRevenue: whole,
});
export type LiveTicketSessionTicketStatisticsDto = RecordOf<typeof LiveTicketSessionTicketStatisticsDto>;

/**
 * Viewers and buyers are separate counts, so don't derive one from the other.
 */
export const LiveTicketSessionMonthlyStatisticsDto = record({
  recordId: text,
  monthlyViewerCount: whole,
  monthlyBuyerCount: whole,
  monthlyRevenue: whole,
});
export type LiveTicketSessionMonthlyStatisticsDto = RecordOf<typeof LiveTicketSessionMonthlyStatisticsDto>;
