import type { Ledger } from './ledger';

/** Diamonds that somebody has given for something of an anchor's. */
export interface Spending {
  bizType: 'gift_send' | 'ticket_buy' | 'fan_club_join';
  bizNo: string;
  personId: string;
  anchorId: string;
  diamonds: number;
  remark: string;
  at: number;
}

const earnedAs = { gift_send: 'gift_receive', ticket_buy: 'ticket_settle', fan_club_join: 'gift_receive' };

/** A diamond is a tenth of a yuan, of which the anchor gets half. */
export const FEN_PER_DIAMOND = 5;

/** Fails when the diamonds don't suffice, and has then booked nothing. */
export function bookSpending(money: Ledger, spending: Spending): void {
  const { bizType, bizNo, personId, anchorId, diamonds, remark, at } = spending;
  const wallet = { personId, type: 'WALLET', asset: 'DIAMOND' } as const;
  const income = { personId: anchorId, type: 'INCOME', asset: 'CASH' } as const;
  money.book({ bizType, bizNo, remark, moves: [{ from: wallet, to: null, amount: diamonds }] }, at);
  const earned = { from: null, to: income, amount: diamonds * FEN_PER_DIAMOND };
  money.book({ bizType: earnedAs[bizType], bizNo, remark, moves: [earned] }, at);
}
