/** The fan clubs' one way to the service, for members and for anchors. */
import { type FanClubApi, fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import { FanClubJoinOrderDto } from '@/core/network/api/fan-club/fan-club-dto';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { isRefusal } from '@/core/network/refusal';
import { actCall, type ServiceCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { unlessDone } from '@/core/network/unless-done';
import { provide } from '@/core/state/provider';
import { isFanClubExpiredMember } from './fan-club-membership';
import { type FanClubPlatformRankPeriod, periodTypes } from './fan-club-platform-rank-state';

const acts = { saveSettings: ['保存真爱团设置', 'save the fan club’s settings'] } as const;

/**
 * Each key is the name of an api method, as `calls.of` gets the api along with this table. A
 * reading that can be silent, or that has to make something of an error, is written out below
 * instead.
 */
const readings = {
  getClubLevels: ['获取真爱团等级说明', 'load the fan club levels', '获取真爱团等级规则'],
  getDashboard: ['获取真爱团管理仪表盘', 'load your fan club'],
  getManageDataTab: ['获取真爱团数据', 'load the fan club’s numbers', '获取真爱团数据 Tab '],
  getManageLevelTab: ['获取真爱团等级', 'load the fan club’s level', '获取真爱团等级 Tab '],
  getManageSettingsTab: ['获取真爱团设置', 'load the fan club’s settings', '获取真爱团设置 Tab '],
} as const;

/** The user didn't ask for it and hears of no failure. */
interface How {
  readonly silent?: boolean;
}

interface OfAnchor {
  readonly anchorId: string;
}

function fanClubRepository(api: FanClubApi, calls: ServiceCalls) {
  // Makes a reading that takes what is asked and, apart from it, how. Without a second argument it
  // isn't silent, and `quiet` stays undefined.
  const reading =
    <Asked, T>(call: ServiceCall, ask: (asked: Asked) => Promise<T>) =>
    (asked: Asked, { silent = false }: How = {}) =>
      calls.make({ ...call, quiet: silent ? 'butSignedOut' : undefined }, () => ask(asked));

  // A failed look becomes null, which `payOrLook` takes for not knowing. It also keeps `looking`
  // from rejecting unheard when the payment succeeds and nobody awaits it.
  const look = (club: OfAnchor) => api.getHome(club).catch(() => null);
  const paying =
    (call: ServiceCall, pay: FanClubApi['joinFanClub']): FanClubApi['joinFanClub'] =>
    (order) => {
      // The order doesn't wait for it: somebody else may be signed in by then.
      const looking = look(order);
      // Pays, and after an error without a clear answer compares the membership of before with
      // that of now.
      const payOrLook = () =>
        pay(order).catch(async (error) => {
          // A refusal is an answer, so there is nothing left to find out by looking.
          if (isRefusal(error)) throw error;
          // One whose answer got lost is booked all the same if the membership ends at another time than before.
          const [before, now] = [await looking, await look(order)];
          // If either look is missing, nothing is proven and the first error stands. An end that
          // moves from 1 May to 31 May counts as booked; one that stays at 1 May doesn't.
          if (!before || !now || now.memberExpireTime === before.memberExpireTime) throw error;
          // Status 1 is what the join action takes for booked. The level comes from the second
          // look, so it is the one after the payment.
          return FanClubJoinOrderDto.fromJson({ status: 1, memberLevel: now.memberLevel });
        });
      // The error that the join action tells its caller as `insufficientDiamondBalance` and not as
      // a plain failure.
      const outcome = LiveBusinessErrorCodes.isInsufficientDiamondBalance;
      return calls.make({ ...call, isAct: true, outcome }, payOrLook);
    };

  return {
    ...calls.of(api, readings),
    ...calls.of(api, acts, { isAct: true }),

    // The opening itself is sent without `anchorId`. It is needed for the look afterwards, where
    // settings other than null show that the club is open.
    openFanClub: ({ anchorId }: { anchorId: string }) =>
      calls.make(actCall('开通真爱团', 'open the fan club'), () =>
        // Another phone may have been faster.
        api
          .openFanClub()
          .catch(unlessDone(async () => (await api.getManageSettingsTab({ anchorId })) !== null)),
      ),

    /** Null for an anchor without a club. */
    getHome: reading(serviceCall('获取真爱团首页信息', 'load the fan club'), (anchorId: string) =>
      api.getHome({ anchorId }).catch((error) => {
        // Only this error means that there is no club.
        if (error instanceof ApiException && LiveBusinessErrorCodes.isFanClubHomeUnavailable(error))
          return null;
        // Any other has to go on: as null it would make `FanClubHome` show an anchor without a
        // club where the reading merely failed.
        throw error;
      }),
    ),
    // Only a plain `false` shows that the user has left. A home that is null or doesn't say leaves
    // the question open.
    quitFanClub: (club: OfAnchor) =>
      calls.make(actCall('退出真爱团', 'leave the fan club'), () =>
        api.quitFanClub(club).catch(unlessDone(async () => (await api.getHome(club))?.isMember === false)),
      ),
    clearExpiredMyFanClubs: () =>
      calls.make(actCall('清理过期真爱团', 'clear the expired fan clubs'), () =>
        api.clearExpiredMyFanClubs().catch(
          unlessDone(async () => {
            // Reads the list anew, as the proof is that nothing expired is left in it. An empty
            // list counts as cleared too.
            const clubs = await api.getMyFanClubs();
            return !clubs.some(({ expireTime, status }) => isFanClubExpiredMember(expireTime, status));
          }),
        ),
      ),
    joinFanClub: paying(serviceCall('加入真爱团', 'join the fan club'), api.joinFanClub),
    renewFanClub: paying(serviceCall('续费真爱团', 'renew the fan club'), api.renewFanClub),
    getMembers: reading(serviceCall('获取真爱团成员列表', 'load the members'), api.getMembers),
    getMyFanClubs: reading(serviceCall('获取我的真爱团列表', 'load your fan clubs'), api.getMyFanClubs),
    queryRank: reading(serviceCall('获取粉丝助力榜', 'load the supporters', '获取粉丝团榜单'), api.queryRank),
    getLiveRoomPanel: reading(
      serviceCall('获取真爱团面板', 'load your fan club', '获取直播间真爱团面板'),
      api.getLiveRoomPanel,
    ),

    // Always quiet, with no choice for the caller. The period goes out as its number, so `monthly`
    // is sent as 3.
    getPlatformClubRank: (period: FanClubPlatformRankPeriod) =>
      calls.make({ name: '获取全平台真爱团排名', quiet: 'butSignedOut' }, () =>
        api.getPlatformClubRank({ periodType: periodTypes[period] }),
      ),
    // Quiet as well; `fanClubPlatformCurrentRankProvider` turns a failure into null.
    getPlatformClubRankCurrent: (anchorId: string, period: FanClubPlatformRankPeriod) =>
      calls.make({ name: '获取当前团排名摘要', quiet: 'butSignedOut' }, () =>
        api.getPlatformClubRankCurrent({ anchorId, periodType: periodTypes[period] }),
      ),
  };
}

/**
 * Derived from the object above, so a method added or changed there shows up here by itself.
 */
export type FanClubRepository = ReturnType<typeof fanClubRepository>;

export const fanClubRepositoryProvider = provide(
  'fanClubRepositoryProvider',
  (ref): FanClubRepository =>
    fanClubRepository(ref.handle(fanClubApiProvider), new ServiceCalls(ref, { asksToSignIn: true })),
  { keep: 'app' },
);
