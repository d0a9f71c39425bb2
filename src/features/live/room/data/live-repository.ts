/** The live rooms' one way to the service: what a room is, who is in it, and who keeps order there. */
import { type LiveApi, liveApiProvider } from '@/core/network/api/live/live-api';
import type { LiveRoomRuntimeVersionState } from '@/core/network/api/live/live-room-states';
import type { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { LiveKickedFromRoomNoticeGate } from '@/core/network/live-kicked-from-room-notice-gate';
import { type ServiceCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { type ListAsked, RoomListCache } from './room-list-cache';

const words = {
  getCurrentLiveRoomInfo: ['主播获取当前正在开播的直播间信息', 'load your live room'],
  updateLivingSettings: ['更新直播间设置', 'change the room’s settings'],
  getLiveTypeOptions: ['获取直播类型', 'load the live types'],
  getLiveTicketStartOptions: ['获取开播门票选项', 'load the ticket options'],
  getSupervisorList: ['获取房管列表', 'load the moderators', '查询房管列表'],
  getPunishPage: ['查询处罚记录', 'load the records'],
} as const;

/** What somebody has pressed for, and would take for done if nobody said otherwise. */
const acts = {
  submitAnchorAuth: ['实名认证提交', 'submit your verification'],
  addSupervisor: ['添加房管', 'add the moderator'],
  removeSupervisor: ['移除房管', 'remove the moderator'],
  muteSession: ['禁言', 'mute the user'],
  kickFromSession: ['踢出直播间', 'remove the user'],
  blacklistUser: ['拉黑', 'block the user', '拉黑用户'],
  relievePunish: ['解除处罚', 'lift it'],
} as const;

interface RoomInfoAsked {
  readonly roomId: string;
  /** What the asker has seen already. */
  readonly versions?: LiveRoomRuntimeVersionState;
  readonly skipHttpRetry?: boolean;
  /** The user didn't ask for it and hears of no failure. */
  readonly silent?: boolean;
}

/** A reading of a room: one that is locked is asked for its password elsewhere. */
const reading = (call: ServiceCall, silent = false): ServiceCall => ({
  ...call,
  quiet: silent ? 'butSignedOut' : undefined,
  outcome: LiveBusinessErrorCodes.isEncryptPasswordRequired,
});

/** Who has never asked to be an anchor gets this for an answer. */
const hasNotApplied = ({ code }: ApiException) => code === 'A00001';

function liveRepository(api: LiveApi, calls: ServiceCalls) {
  const onlineUsers = new RoomListCache((roomId, silent) => {
    const call = serviceCall('获取在线用户列表', 'load the viewers', '获取直播间在线用户列表');
    return calls.make(reading(call, silent), () => api.getOnlineUsers({ roomId }));
  });
  const clubOnlineUsers = new RoomListCache((roomId, silent) => {
    const call = serviceCall('获取在线真爱团列表', 'load the club’s members', '获取在线真爱团成员列表');
    return calls.make(reading(call, silent), () => api.getClubOnlineUsers({ roomId }));
  });

  return {
    ...calls.of(api, words),
    ...calls.of(api, acts, { isAct: true }),

    checkAuthStatus: () =>
      calls.make(
        { ...serviceCall('获取实名认证状态', 'load your verification'), outcome: hasNotApplied },
        api.checkAuthStatus,
      ),

    getRoomInfo: ({ silent, ...ask }: RoomInfoAsked) =>
      calls.make(reading(serviceCall('获取直播间信息', 'load the room'), silent), () => api.getRoomInfo(ask)),

    async leaveAudienceRoom(ask: Parameters<LiveApi['leaveAudienceRoom']>[0]): Promise<void> {
      await calls.make(serviceCall('离开直播间', 'leave the room'), () => api.leaveAudienceRoom(ask));
      LiveKickedFromRoomNoticeGate.resetScope(ask.roomId);
    },

    /** Whoever shares a room makes it hotter. */
    reportShareHeat: (ask: Parameters<LiveApi['reportShareHeat']>[0]) =>
      calls.make({ name: '微信直播分享热度上报', quiet: 'always' }, () => api.reportShareHeat(ask)),

    getRoomOnlineUsers: (roomId: string, how?: ListAsked) => onlineUsers.load(roomId, how),
    invalidateRoomOnlineUsersCache: (roomId: string) => onlineUsers.invalidate(roomId),

    getClubOnlineUsers: (roomId: string, how?: ListAsked) => clubOnlineUsers.load(roomId, how),
    peekClubOnlineUsersCache: (roomId: string) => clubOnlineUsers.peek(roomId),
    invalidateClubOnlineUsersCache: (roomId: string) => clubOnlineUsers.invalidate(roomId),

    /** The anchor's list of moderators, for whoever is in the room. */
    getRoomKeepers: (ask: Parameters<LiveApi['getSupervisorList']>[0]) =>
      calls.make({ name: '查询房管列表', quiet: 'always' }, () => api.getSupervisorList(ask)),

    /** All that stands against somebody. Null when it can't be read: nobody is shut out on a guess. */
    getPunishStatus: (ask: Parameters<LiveApi['getPunishStatus']>[0]) =>
      calls
        .make({ name: '[LiveRepository] getPunishStatus', quiet: 'butSignedOut' }, () =>
          api.getPunishStatus(ask),
        )
        .catch(() => null),
  };
}

export type LiveRepository = ReturnType<typeof liveRepository>;

export const liveRepositoryProvider = provide(
  'liveRepositoryProvider',
  (ref): LiveRepository =>
    liveRepository(ref.handle(liveApiProvider), new ServiceCalls(ref, { asksToSignIn: true })),
  { keep: 'app' },
);
