/**
 * Fields that the service names and forms differently from one user record to the next. Each reader takes the whole
 * record and answers the value as it was sent.
 */
import type { JsonObject } from './json-object';
import { jsonParseString } from './json-readers';

export const readIsVip = (json: JsonObject): unknown => json.isVip ?? json.levelType ?? 0;
export const readFans = (json: JsonObject): unknown => json.fans ?? json.fansCount ?? 0;
export const readFocusOn = (json: JsonObject): unknown => json.focusOn ?? json.followCount ?? 0;
export const readAvatarUrlOrPic = (json: JsonObject): unknown => json.pic ?? json.avatarUrl ?? null;
export const readUserIdOrId = (json: JsonObject): unknown => json.userId ?? json.id ?? '';

/** 1 male, 2 female, 0 not given. */
export function readGender(json: JsonObject): unknown {
  if (json.gender != null) return json.gender;
  if (json.sex === '1' || json.sex === 'M') return 1;
  return json.sex === '0' || json.sex === 'F' ? 2 : 0;
}

export function readRegion(json: JsonObject): string | null {
  const trimmed = (key: string) => jsonParseString(json[key]).trim();
  return trimmed('region') || ['province', 'city', 'area', 'district'].map(trimmed).join('') || null;
}

/** Whether there is a premium number. */
export function isValidPrettyNoValue(value: string | null | undefined): boolean {
  return Boolean(value?.trim());
}
