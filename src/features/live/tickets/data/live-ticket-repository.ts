/** Paid rooms: what viewers buy, whom anchors let in for nothing, and what they earn. */
import { type LiveTicketApi, liveTicketApiProvider } from '@/core/network/api/live/live-ticket-api';
import { LiveTicketPermissionDto } from '@/core/network/api/live/live-ticket-dto';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

const words = {
  getCurrentPreviewDuration: ['查询直播试看时长', 'load the preview'],
  listConfigs: ['查询直播门票配置', 'load the tickets'],
  getRoomSetting: ['查询直播间门票设置', 'load the ticket settings'],
  listFreeUserCandidates: ['查询免票候选人', 'load the list'],
  listFreeUsers: ['查询已免用户', 'load the list'],
  saveFreeUser: ['设置免票用户', 'save the free ticket'],
  listSessionTicketPaidUsers: ['查询本场门票付费用户', 'load the buyers'],
  listSessionMonthlyPaidUsers: ['查询本场月票付费用户', 'load the buyers'],
  listFreeDurationOptions: ['查询免票时长选项', 'load the durations'],
  getSessionTicketStatistics: ['查询本场门票统计', 'load the figures'],
  getSessionMonthlyStatistics: ['查询本场月票统计', 'load the figures'],
} as const;

/** The anchor hears only from here that nothing was done. */
const acts = {
  batchSaveFreeUsers: ['批量设置免票用户', 'save the free tickets'],
  removeFreeUsers: ['删除免票用户', 'take the free tickets back'],
} as const;

const wantsTicket = ({ code, message }: ApiException): boolean =>
  code?.trim() === '1019003027' || message.includes('请购买门票后观看');

export type LiveTicketRepository = LiveTicketApi;

export const liveTicketRepositoryProvider = provide(
  'liveTicketRepositoryProvider',
  (ref): LiveTicketRepository => {
    const api = ref.handle(liveTicketApiProvider);
    const calls = new ServiceCalls(ref, { asksToSignIn: true });
    return {
      ...calls.of(api, words),
      ...calls.of(api, acts, { isAct: true }),

      /** The service refuses to answer those who have none, which is an answer. */
      getPermission: (ask) =>
        calls
          .make({ ...serviceCall('查询直播门票权限', 'check your ticket'), outcome: wantsTicket }, () =>
            api.getPermission(ask),
          )
          .catch((error) => {
            if (error instanceof ApiException && wantsTicket(error))
              return LiveTicketPermissionDto.fromJson({});
            throw error;
          }),

      /** An order that is still being processed fails without a word to the user: the caller waits for it. */
      purchase: (ask) => {
        const outcome = LiveBusinessErrorCodes.isLiveTicketPurchaseProcessing;
        return calls.make({ ...serviceCall('购买直播门票', 'buy the ticket'), outcome }, () =>
          api.purchase(ask),
        );
      },
    };
  },
  { keep: 'app' },
);
