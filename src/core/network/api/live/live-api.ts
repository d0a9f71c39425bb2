/*
 * Describes the calls about live rooms: entering and leaving, who is watching, the anchor's
 * settings and identity check, and the supervisors with their punishments. Each row gives a path,
 * the request built from the caller's argument and the reader for the answer, and apiOf makes the
 * methods from them. Where no data comes, the lists turn into empty arrays, while room info,
 * settings, ticket options and the identity check go to missing with a message of their own. Calls
 * aimed at one person in a room share aboutSomebody, and the punishments add their own body and
 * reader to it.
 */
import { isJsonObject } from '../../../json/json-object';
import { each } from '../../../json/record';
import { provide } from '../../../state/provider';
import { UserAnchorAuthVO } from '../anchor/user-anchor-auth-vo';
import { listOr, missing, objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post, put } from '../endpoint';
import { HomeLiveTypeOptionDto } from '../home/home-api';
import { pagesOf } from '../pages-of';
import {
  LiveClubOnlineUserVo,
  LivePunishRecordVo,
  LivePunishStatusVo,
  LiveRoomOnlineUserVo,
  LiveSupervisorVo,
} from './live-audience-dto';
import { LiveRoomNewInfoVO } from './live-room-new-info-vo';
import type { LiveRoomRuntimeVersionState } from './live-room-states';
import { LiveTicketStartOptionsDto } from './live-ticket-dto';
import { LiveRoomInfo, LiveUserLivingRoomData } from './live-user-living-room-data';

/**
 * Exported both as a value and as a type, so that importers can read with it and annotate with it
 * under one name.
 */
export const LiveTypeOptionDto = HomeLiveTypeOptionDto;
export type LiveTypeOptionDto = HomeLiveTypeOptionDto;

/** What an anchor asks of the viewers while live. */
export interface LiveRoomLivingSettingsRequestDto {
  readonly encryptEnabled: boolean;
  readonly ticketEnabled: boolean;
  /**
   * Surrounding blanks are cut off; null, a blank or "0" all mean that no tier is sent.
   */
  readonly ticketPriceTierId?: string | null;
  /** Blank takes the monthly ticket back; without it everything stays as it is. */
  readonly monthlyTicketConfigId?: string | null;
  /** The service refuses when somebody else has changed the monthly ticket in the meantime. */
  readonly expectedMonthlyTicketVersion?: number | null;
  readonly previewDurationSeconds: number;
}

interface InRoom {
  readonly roomId: string;
}
interface Somebody extends InRoom {
  readonly targetUserId: string;
}

interface Leaving extends InRoom {
  readonly liveRecordId: string;
  readonly liveUserId: string;
  /** For whoever comes back before the service has answered. */
  readonly signal?: AbortSignal;
}

/** With the versions that the asker has, the answer tells what is newer. */
interface RoomAsked extends InRoom {
  readonly versions?: LiveRoomRuntimeVersionState;
  readonly skipHttpRetry?: boolean;
}

/**
 * The punishType by which getPunishPage asks for shut-out users alone.
 */
const BLACKLISTED = 4;

/**
 * Both ids stay strings in the app, as a long one could lose digits as a JavaScript number. Being
 * named in digits, they go into the JSON without quotes.
 */
const aboutSomebody = {
  sameWhenAskedAgain: true as const,
  body: ({ roomId, targetUserId }: Somebody) => ({ roomId, targetUserId }),
  digits: ['roomId', 'targetUserId'],
};
/** Which punishment it is, the path says. */
const punished = {
  ...aboutSomebody,
  body: ({ roomId, targetUserId }: Somebody) => ({ roomId, targetUserId, punishType: 1 }),
  // Anything but an object, such as null or a bare true, is read like {}.
  read: (data: unknown) => LivePunishRecordVo.fromJson(isJsonObject(data) ? data : {}),
};

const rows = {
  getRoomInfo: get('/p/live/liveRoom/getRoomInfo', {
    query: ({ roomId, versions }: RoomAsked) => {
      // Without versions the query carries the room alone, so there is nothing for the service to
      // compare with.
      if (!versions) return { roomId };
      // One version has another name in the query: playbackSourceVersion 7 is sent as
      // playbackSourceEventVersion=7. It is taken out of the rest so that it doesn't go along
      // under its old name too; the others keep theirs.
      const { playbackSourceVersion: playbackSourceEventVersion, ...others } = versions;
      return { roomId, ...others, playbackSourceEventVersion };
    },
    flags: ({ skipHttpRetry }) => (skipHttpRetry ? { skipHttpRetry } : undefined),
    read: objectOr('getRoomInfo: data 为空或不是对象', LiveRoomNewInfoVO),
    empty: missing('获取直播间信息失败：data 为空'),
  }),
  /** The user's own room, if they are live. */
  getCurrentLiveRoomInfo: get('/p/live/liveRoom/getUserLivingRoom', {
    read: objectOr('getUserLivingRoom: data 为空或不是对象', LiveRoomInfo),
  }),
  leaveAudienceRoom: get('/p/live/liveUser/leave', {
    // The signal is left out on purpose, since it steers the request and is no part of the query.
    query: ({ roomId, liveRecordId, liveUserId }: Leaving) => ({ roomId, liveRecordId, liveUserId }),
    signal: ({ signal }) => signal,
  }),
  getOnlineUsers: get('/p/live/liveRoom/getOnlineUsers', {
    // Asks for at most 50 viewers, so the list's length is no count of the audience in a fuller
    // room.
    query: ({ roomId }: InRoom) => ({ roomId, size: 50 }),
    read: listOr('getOnlineUsers: data 为空或不是数组', LiveRoomOnlineUserVo),
    empty: () => [],
  }),
  getClubOnlineUsers: get('/p/live/liveRoom/getClubOnlineUsers', {
    query: ({ roomId }: InRoom) => ({ roomId }),
    read: listOr('getClubOnlineUsers: data 为空或不是数组', LiveClubOnlineUserVo),
    empty: () => [],
  }),
  /** Whoever shares a room makes it hotter. */
  reportShareHeat: post('/p/live/liveUser/heat/action/report', {
    body: ({ liveRecordId, sourceBizId }: { liveRecordId: string; sourceBizId: string | null }) => ({
      liveRecordId,
      actionKey: 'share_room',
      sourceBizId,
    }),
    digits: ['liveRecordId'],
  }),
  updateLivingSettings: put('/p/live/liveRoom/updateLivingSettings', {
    sameWhenAskedAgain: true,
    body: (settings: LiveRoomLivingSettingsRequestDto) => {
      // " 12 " becomes "12", while "0" and a blank end up undefined below, which leaves the key
      // out of the JSON.
      const tier = settings.ticketPriceTierId?.trim();
      // Three cases must stay apart: null or undefined becomes undefined, so the key is left out
      // and nothing changes; "  " trims to nothing and becomes null, which is sent and takes the
      // ticket back; " 12 " becomes "12". Testing with !monthly instead of == null would merge the
      // first two, and the ticket could no longer be withdrawn.
      const monthly = settings.monthlyTicketConfigId;
      return {
        encryptEnabled: settings.encryptEnabled,
        ticketEnabled: settings.ticketEnabled,
        ticketPriceTierId: !tier || tier === '0' ? undefined : tier,
        monthlyTicketConfigId: monthly == null ? undefined : monthly.trim() || null,
        expectedMonthlyTicketVersion: settings.expectedMonthlyTicketVersion ?? undefined,
        previewDurationSeconds: settings.previewDurationSeconds,
      };
    },
    digitsIfWhole: ['ticketPriceTierId', 'monthlyTicketConfigId'],
    read: objectOr('updateLivingSettings: data 为空或不是对象', LiveUserLivingRoomData),
    empty: missing('更新直播间设置失败：data 为空'),
  }),
  getLiveTypeOptions: get('/p/live/liveRoom/liveTypes', {
    read: listOr('getLiveTypeOptions: data 为空或不是数组', LiveTypeOptionDto),
    empty: () => [],
  }),
  getLiveTicketStartOptions: get('/p/live/liveRoom/ticket/start-options', {
    read: objectOr('getLiveTicketStartOptions: data 为空或不是对象', LiveTicketStartOptionsDto),
    empty: missing('获取开播门票选项失败：data 为空'),
  }),

  checkAuthStatus: get('/p/live/anchorAuth/checkAuthStatus', {
    read: objectOr('checkAuthStatus: data 为空或不是对象', UserAnchorAuthVO),
    empty: missing('获取主播实名认证状态失败：data 为空'),
  }),
  submitAnchorAuth: post('/p/live/anchorAuth/submit', {
    happensOnce: true,
    // The six fields are copied by name, so anything else on the caller's object stays out of the
    // request.
    body: (
      ask: Readonly<
        Record<
          | 'realName'
          | 'identityCardNumber'
          | 'identityCardPicFront'
          | 'identityCardPicBack'
          | 'identityCardPicHold'
          | 'talentVideo',
          string | null
        >
      >,
    ) => ({
      realName: ask.realName,
      identityCardNumber: ask.identityCardNumber,
      identityCardPicFront: ask.identityCardPicFront,
      identityCardPicBack: ask.identityCardPicBack,
      identityCardPicHold: ask.identityCardPicHold,
      talentVideo: ask.talentVideo,
    }),
  }),

  getSupervisorList: get('/p/live/supervisor/list', {
    query: ({ roomId }: InRoom) => ({ roomId }),
    read: each(LiveSupervisorVo),
    empty: () => [],
  }),
  addSupervisor: post('/p/live/supervisor/add', aboutSomebody),
  removeSupervisor: post('/p/live/supervisor/remove', aboutSomebody),
  getPunishStatus: get('/p/live/supervisor/punish/status', {
    query: ({ roomId, targetUserId }: Somebody) => ({ roomId, targetUserId }),
    // As with the punishments, an answer that is no object is read like {}; the four flags are
    // then false, because they need a real true.
    read: (data) => LivePunishStatusVo.fromJson(isJsonObject(data) ? data : {}),
  }),
  blacklistUser: post('/p/live/supervisor/punish/black', punished),
  kickFromSession: post('/p/live/supervisor/punish/kick', punished),
  muteSession: post('/p/live/supervisor/punish/mute', punished),
  /** Those whom the user has shut out. */
  getPunishPage: get('/p/live/supervisor/punish/page', {
    // The size here and the 10 given to pagesOf belong together and have to change together.
    query: ({ current }: { current: number }) => ({ punishType: BLACKLISTED, size: 10, current }),
    ...pagesOf(LivePunishRecordVo, 10),
  }),
  relievePunish: post('/p/live/supervisor/punish/relieve', {
    sameWhenAskedAgain: true,
    // Takes the id of the punishment, as in LivePunishRecordVo, not that of the person punished.
    body: ({ punishId }: { punishId: string }) => ({ punishId }),
    digits: ['punishId'],
  }),
};

export type LiveApi = ApiOf<typeof rows>;

export const liveApiProvider = provide('liveApiProvider', (ref): LiveApi => apiOf(ref, rows), {
  keep: 'app',
});
