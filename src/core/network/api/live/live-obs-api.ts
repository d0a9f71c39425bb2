/*
 * Asks whether an anchor may send the picture from a computer, and reads the answer as three
 * yes-or-no fields, two of which may come under either of two names.
 */
import { from, type RecordOf, record } from '../../../json/record';
import { provide } from '../../../state/provider';
import { missing } from '../answer-shapes';
import { type ApiOf, apiOf, get } from '../endpoint';
import { objectOrEmpty } from '../object-or-empty';

/**
 * Takes true or the exact word "true"; 1, "TRUE" or an absent field counts as no.
 */
const isTrue = (value: unknown) => value === true || value === 'true';

/** What an anchor needs who wants to send the picture from a computer. */
export const LiveObsEligibility = record({
  realNameVerified: isTrue,
  anchorReviewed: from(['anchorReviewed', 'anchorApproved'], isTrue),
  obsPushEnabled: from(['obsPushEnabled', 'obsPermissionEnabled'], isTrue),
});
export type LiveObsEligibility = RecordOf<typeof LiveObsEligibility>;

/**
 * Here empty has to follow the spread, so that it wins over one that objectOrEmpty may bring.
 */
const rows = {
  getEligibility: get('/p/live/obs/eligibility', {
    ...objectOrEmpty(LiveObsEligibility),
    empty: missing('OBS 资格响应为空'),
  }),
};

export type LiveObsApi = ApiOf<typeof rows>;

export const liveObsApiProvider = provide('liveObsApiProvider', (ref): LiveObsApi => apiOf(ref, rows), {
  keep: 'app',
});
