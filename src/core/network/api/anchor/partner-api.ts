/*
 * Reads what a partner has earned and sends the two requests that take money out. Both withdrawals
 * are marked happensOnce, and their arguments carry MadeAgain beside the fields of their own.
 */
import { int, type RecordOf, real, record, strictText } from '../../../json/record';
import { provide } from '../../../state/provider';
import type { MadeAgain } from '../call-number';
import { type ApiOf, apiOf, get, post } from '../endpoint';

/** What somebody earns who has brought others here, in yuan. */
export const PartnerInfoDto = record({
  pic: strictText,
  nickName: strictText,
  iconUrl: strictText,
  badge: strictText,
  levelName: strictText,
  teamMemberCount: int,
  totalCommission: real,
  commission: real,
  frozenAmount: real,
  /** What can be taken out. */
  pendingAmount: real,
});
export type PartnerInfoDto = RecordOf<typeof PartnerInfoDto>;

const rows = {
  getPartnerInfo: get('/p/partner/info', { read: PartnerInfoDto.fromJson }),
  exchangeWithdraw: post('/p/partner/withdraw/exchange', {
    happensOnce: true,
    // Just the amount is picked out, so whatever MadeAgain adds to the argument stays out of the
    // body.
    body: ({ amount }: MadeAgain & { amount: number }) => ({ amount }),
  }),
  submitWithdraw: post('/p/partner/withdraw/submit', {
    happensOnce: true,
    // The identifier is typed as a string because a number is exact only up to 9007199254740991,
    // and a longer one would be rounded. It is listed under digits below for that field; a renamed
    // key has to be changed in both places.
    body: ({ settlementAuthId, amount }: MadeAgain & { settlementAuthId: string; amount: number }) => ({
      amount,
      settlementAuthId,
      invoiceUrls: '',
      invoiceRemark: '',
      remark: '',
    }),
    digits: ['settlementAuthId'],
  }),
};

export type PartnerApi = ApiOf<typeof rows>;

export const partnerApiProvider = provide('partnerApiProvider', (ref): PartnerApi => apiOf(ref, rows), {
  keep: 'app',
});
