/*
 * Asks the service what roles the signed-in user has. Each flag can be true, false or null, so
 * callers must tell a no from an unknown.
 */
import { jsonParseBool } from '../../../json/json-readers';
import { one, type RecordOf, record } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get } from '../endpoint';

const words: Readonly<Record<string, boolean>> = { yes: true, y: true, no: false, n: false };

/** Null for whatever is neither a yes nor a no. */
const answer = (value: unknown): boolean | null => {
  const known = typeof value === 'string' ? value.trim().toLowerCase() : value;
  // `??` keeps the false that "no" stands for, where `||` would pass it on to `jsonParseBool`. "
  // Yes " arrives here as "yes" and gives true.
  return words[String(known)] ?? jsonParseBool(known, null);
};

/** What the signed-in user is besides a user. */
export const UserRightDto = record({
  isVip: answer,
  isAuthor: answer,
  isPartner: answer,
  isFamilyLeader: answer,
});
export type UserRightDto = RecordOf<typeof UserRightDto>;

const rows = {
  getUserRight: get('/p/user/getUserRight', {
    // Without a record in the answer, an empty object is read instead, so callers needn't handle a
    // missing one.
    read: (data) => one(UserRightDto)(data) ?? UserRightDto.fromJson({}),
  }),
};

export type UserApi = ApiOf<typeof rows>;

export const userApiProvider = provide('userApiProvider', (ref): UserApi => apiOf(ref, rows), {
  keep: 'app',
});
