/*
 * Shows partners their team and earnings, turns their income into diamonds or asks for its payout,
 * and lists the anchors of a clan for its chief. The money endpoints all work on the same partner
 * wallet in the ledger, which counts in fen, while the app sends and receives yuan. Partners and
 * chiefs are looked up separately, by the caller's id.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { pageOf } from '../../page-of';
import { levelPicture } from '../../pictures/level-picture';
import { broadcasts } from '../../world/live/broadcasts';
import { roomOf } from '../../world/live/rooms';
import { type Account, DIAMONDS_PER_YUAN, ledger } from '../../world/money/ledger';
import { fen, yuan } from '../../world/money/money';
import { settlementAccounts } from '../../world/money/settlement-accounts';
import { withdrawals } from '../../world/money/withdrawals';
import { clans } from '../../world/people/clans';
import { anchorLadder, growth, levelAt } from '../../world/people/levels';
import { partners } from '../../world/people/partners';
import { people } from '../../world/people/people';

/**
 * The one place that names this account, so that showing, exchanging and withdrawing can't come to
 * mean different ones.
 */
const walletOf = (personId: string): Account => ({ personId, type: 'PARTNER_WALLET', asset: 'CASH' });

/** Those who bring others here, and those who lead a clan of anchors. */
export const partner: Family = {
  digits: ['userId', 'anchorUserId', 'roomId'],
  endpoints: [
    /** Nothing for somebody who is none. */
    get('/p/partner/info', 'user', ({ world, user }) => {
      const found = world.get(partners).get(user.id);
      if (!found) return null;
      const balance = world.get(ledger).balanceOf(walletOf(user.id));
      // A rank for every ten people, from 1 to 4: a team of 9 gives 1, 10 gives 2, and 30 or more
      // give 4. The pictures are then asked for at 12, 24, 36 or 48.
      const rank = 1 + Math.min(Math.floor(found.team.length / 10), 3);
      // What is frozen has already left the balance, so `commission` adds it again: with 70 yuan
      // in the wallet and 30 frozen it is 100, while `pendingAmount` stays 70.
      return {
        userId: user.id,
        pic: user.avatar,
        nickName: user.nickName,
        iconUrl: levelPicture.path('user-badge', rank * 12),
        badge: levelPicture.path('user-icon', rank * 12),
        levelName: `合伙人${rank}级`,
        teamMemberCount: found.team.length,
        totalCommission: yuan(found.earned),
        commission: yuan(balance + found.frozen),
        frozenAmount: yuan(found.frozen),
        pendingAmount: yuan(balance),
      };
    }),
    post('/p/partner/withdraw/exchange', 'user', ({ world, user, body }) => {
      const amount = body.doubleValue('amount');
      // Whole yuan only, so 0.5 is refused as well as 0 and anything below it.
      if (!Number.isInteger(amount) || amount < 1) throw new BusinessError('400', '转化钻石最低金额1元');
      const diamonds = amount * DIAMONDS_PER_YUAN;
      // Cash and diamonds are different assets, so neither can move straight into the other: one
      // goes out to nowhere and the other comes from nowhere. Both are in one booking because they
      // belong together.
      world.get(ledger).book({
        bizType: 'exchange',
        bizNo: '',
        remark: '转化钻石',
        moves: [
          { from: walletOf(user.id), to: null, amount: fen(amount) },
          { from: null, to: { personId: user.id, type: 'WALLET', asset: 'DIAMOND' }, amount: diamonds },
        ],
      });
      return { amount, diamondAmount: diamonds };
    }),
    post('/p/partner/withdraw/submit', 'user', ({ world, user, body }) => {
      // Looked up with the caller's id as well as the account's, which comes from the request.
      const account = world.get(settlementAccounts).find(user.id, body.string('settlementAuthId'));
      const amount = fen(body.doubleValue('amount'));
      world.get(withdrawals).request(walletOf(user.id), account, amount, world.get(ledger));
    }),

    get('/p/app-api/app/family/anchor/page', 'user', ({ world, user, query }) =>
      pageOf(world.get(clans).get(user.id) ?? [], query, ({ anchorId, since }) => {
        const anchor = world.get(people).get(anchorId);
        const room = roomOf(world, anchorId);
        // An anchor with no growth on record counts as having 0, and so still gets a level.
        const level = levelAt(anchorLadder, world.get(growth).anchors.get(anchorId) ?? 0);
        return {
          anchorUserId: anchorId,
          anchorNo: String(anchor?.userNo),
          anchorName: anchor?.nickName,
          anchorPic: anchor?.avatar,
          sex: anchor?.sex === 'man' ? 'M' : 'F',
          level: level.level,
          levelName: level.name,
          levelIcon: levelPicture.path('anchor-icon', level.level),
          bindTime: beijingTime(since),
          status: true,
          roomId: room?.id,
          roomName: room?.title,
          liveStatus: world.get(broadcasts).isShown(anchorId) ? 1 : 0,
          category: room?.category,
        };
      }),
    ),
  ],
};
