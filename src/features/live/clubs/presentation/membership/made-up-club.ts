/** For tests: one anchor's club as the service keeps it, over a line that delays and loses, and phones in the anchor's room. */
import { clock } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { type AssetWalletApi, assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { type FanClubApi, fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import {
  FanClubHomeDto,
  FanClubJoinOrderDto,
  FanClubMemberPageDto,
  FanClubTierDto,
} from '@/core/network/api/fan-club/fan-club-dto';
import { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestRooms, testUserProvider } from '../../../room/state/open-test-room';
import { roomLoginProvider } from '../../../room/state/room-login';
import { roomParts } from '../../room-part';

/**
 * The one club that can be joined. An order for another anchor is paid and booked but makes nobody
 * a member.
 */
export const ANCHOR = '7';
const DAY = 86_400_000;

/**
 * Each new booking costs this tier's 99, whichever tier was ordered.
 */
export const monthly = FanClubTierDto.fromJson({ id: 1, tierName: 'Month', validDays: 30, payAmount: 99 });

/**
 * `until` is in milliseconds, on the scale of `clock.now()`.
 */
interface Membership {
  until: number;
  level: number;
}

/**
 * All phones made by `apiOf` share these members, bookings and this wallet, so what one phone
 * orders another can read. Tests set the plain fields to make the line slow or lossy.
 */
export class MadeUpClub {
  /**
   * By user id, which also serves as the member's nickname.
   */
  readonly members = new Map<string, Membership>();
  /**
   * By request number, so that an order sent twice is booked once.
   */
  readonly bookings = new Map<string, FanClubJoinOrderDto>();
  /**
   * One for all users: ten bookings take it from 1000 to 10, and an eleventh is refused.
   */
  wallet = 1000;
  clubLevel = 3;
  /** How many answers to what is asked for are still to be lost, and whether orders arrive all the same. */
  toLose = 0;
  hearsLost = true;
  /** Whether a phone can look who is a member. */
  isReadable = true;
  /**
   * Milliseconds between the deed and the phone hearing of it.
   */
  delay = 10;

  /** The line of one user's phone. */
  apiOf(userId: () => string): FanClubApi {
    const answer = async <T>(make: () => T): Promise<T> => {
      // Done before the wait, so the service changes at once and the answer tells how things stood
      // when it was asked. What throws here fails without the delay.
      const made = make();
      await sleep(this.delay);
      return made;
    };
    const read = <T>(make: () => T): Promise<T> =>
      answer(() => {
        if (!this.isReadable) throw new NetworkException('No internet connection', null, 'connection');
        return make();
      });
    const order: FanClubApi['joinFanClub'] = async ({ anchorId, requestNo }) => {
      // Settled when the order is sent. With `toLose` 1 and `hearsLost` true, the wallet drops to
      // 901 and the phone still gets a network error; the same request number then returns that
      // booking and the wallet stays at 901. With `hearsLost` false nothing is booked. A refusal
      // by `book` comes through as it is and uses up no loss.
      const isLost = this.toLose > 0;
      const booked =
        !isLost || this.hearsLost ? await answer(() => this.book(anchorId, requestNo, userId())) : null;
      if (booked && !isLost) return booked;
      this.toLose--;
      throw new NetworkException('No internet connection', null, 'connection');
    };
    // Only these calls exist; the cast at the end hides that from the callers.
    const api: Partial<FanClubApi> = {
      getHome: ({ anchorId }) => read(() => this.homeOf(anchorId as string, userId())),
      getMembers: ({ keyword }) => read(() => this.membersNamed(keyword ?? '')),
      joinFanClub: order,
      renewFanClub: order,
      quitFanClub: () =>
        answer(() => {
          // The membership is gone before the answer can be lost, so whoever tries again after a
          // loss is told they are no member.
          if (!this.members.delete(userId())) throw new ApiException('你还不是团成员', '409');
          if (this.toLose-- > 0) throw new NetworkException('No internet connection', null, 'connection');
          return null;
        }),
    };
    return api as FanClubApi;
  }

  private book(anchorId: string, requestNo: string, userId: string): FanClubJoinOrderDto {
    // Before anything is paid: a repeated order neither costs nor extends again.
    const known = this.bookings.get(requestNo);
    if (known) return known;
    const price = Number(monthly.payAmount);
    if (this.wallet < price) throw new ApiException('钻石不足', '1018007011');
    this.wallet -= price;
    // A new member starts at level 2, and a renewal keeps the level.
    const { until = 0, level = 2 } = this.members.get(userId) ?? {};
    // Added to the later of the old end and now: with 10 days left it makes 40, and an expired
    // membership gets 30 from today.
    if (anchorId === ANCHOR)
      this.members.set(userId, { until: Math.max(until, clock.now()) + 30 * DAY, level });
    // Status 1 is what the join action takes for booked.
    const booked = FanClubJoinOrderDto.fromJson({ status: 1, memberLevel: level, themeColor: 'FF0000' });
    this.bookings.set(requestNo, booked);
    return booked;
  }

  /**
   * Another anchor gets the same name, level and count, but there the user is never a member.
   */
  private homeOf(anchorId: string, userId: string): FanClubHomeDto {
    const member = anchorId === ANCHOR ? this.members.get(userId) : undefined;
    return FanClubHomeDto.fromJson({
      anchorId,
      clubName: '星星糖',
      clubLevel: this.clubLevel,
      memberCount: this.members.size,
      isMember: member !== undefined,
      memberLevel: member?.level,
      memberExpireTime: member && new Date(member.until).toISOString(),
    });
  }

  /**
   * The keyword may stand anywhere in the id: '00' finds both Ben and Eva. All matches come in one
   * page.
   */
  private membersNamed(keyword: string): FanClubMemberPageDto {
    const records = [...this.members.keys()].map((nickName) => ({ nickName }));
    return FanClubMemberPageDto.fromJson({
      records: records.filter((one) => one.nickName.includes(keyword)),
    });
  }
}

export const [BEN, EVA] = ['1001', '1002'];

/** Ben's phone, which has been let into the room. */
export async function openPhoneInRoom(club: MadeUpClub) {
  // The user id is read at each call, so after another `become` the same phone acts for that user.
  const { container, inside } = openTestRooms([
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
    override(fanClubApiProvider, () => club.apiOf(() => container.read(testUserProvider) ?? '')),
    override(
      assetWalletApiProvider,
      () =>
        ({
          // Reads the wallet when asked, so a booking shows in the next balance.
          getBalanceDetail: async () => ({
            availableBalance: club.wallet,
            frozenBalance: 0,
            totalBalance: club.wallet,
          }),
        }) as unknown as AssetWalletApi,
    ),
  ]);
  const enter = () => {
    // The parts are read before the login is taken, so they are there when it arrives.
    const room = inside();
    for (const part of roomParts.audience ?? []) container.read(part);
    container.handle(roomLoginProvider).take(ImLoginDto.fromJson({}));
    return room;
  };
  // Before entering, so that the parts find a user.
  container.handle(testUserProvider).become(BEN);
  enter();
  return { container, enter };
}
