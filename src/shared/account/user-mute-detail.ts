import { clock } from '@/core/async/clock';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { jsonParseBool, jsonParseIntOrNull, jsonParseString } from '@/core/json/json-readers';
import { dateOrNull, parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** One ban of the user's from chatting, sending or the like, as the service has imposed it. */
export interface UserMuteDetail {
  /** In capitals, as `CHAT`. */
  readonly muteScope: string;
  readonly durationCode: string | null;
  readonly endAt: Date | null;
  readonly permanent: boolean;
  readonly reason: string | null;
  readonly sourceBizId: string | null;
  readonly sourceBizType: string | null;
  readonly startAt: Date | null;
  readonly updatedAt: Date | null;
  readonly violationType: string | null;
}

/** Larger numbers are milliseconds. */
const MOST_SECONDS = 9_999_999_999;

export const UserMuteDetail = {
  /** Null for what says of nothing that it is banned. */
  fromJson(json: unknown): UserMuteDetail | null {
    if (!isJsonObject(json)) return null;
    const text = (key: string) => jsonParseString(json[key], null);
    const muteScope = jsonParseString(json.muteScope).trim().toUpperCase();
    if (!muteScope) return null;
    return {
      muteScope,
      durationCode: text('durationCode'),
      endAt: readDateTime(json.endAt),
      permanent: jsonParseBool(typeof json.permanent === 'string' ? json.permanent.trim() : json.permanent),
      reason: text('reason'),
      sourceBizId: text('sourceBizId'),
      sourceBizType: text('sourceBizType'),
      startAt: readDateTime(json.startAt),
      updatedAt: readDateTime(json.updatedAt),
      violationType: text('violationType'),
    };
  },

  listFromJson(json: unknown): readonly UserMuteDetail[] {
    const details = Array.isArray(json) ? json.map((detail) => UserMuteDetail.fromJson(detail)) : [];
    return details.filter((detail) => detail !== null);
  },

  /** Times are written with their zone: one without it would be read back as Beijing's. */
  toJson(detail: UserMuteDetail): JsonObject {
    const { startAt, endAt, updatedAt } = detail;
    const [start, end, update] = [startAt, endAt, updatedAt].map((at) => at?.toISOString() ?? null);
    return { ...detail, startAt: start, endAt: end, updatedAt: update };
  },
};

/**
 * True when every ban has run out by the device's clock, though the service still says `muted`. Then the user may send,
 * and the service decides.
 */
export function isMutePeriodExpiredLocally({ muted, muteDetails }: Muted): boolean {
  const now = clock.now();
  const holds = ({ permanent, endAt }: UserMuteDetail) =>
    permanent || (endAt !== null && endAt.getTime() > now);
  return muted && muteDetails.some(({ endAt }) => endAt !== null) && !muteDetails.some(holds);
}

interface Muted {
  readonly muted: boolean;
  readonly muteDetails: readonly UserMuteDetail[];
}

function readDateTime(value: unknown): Date | null {
  if (Array.isArray(value)) return dateOfParts(value);
  if (typeof value !== 'number') return parseBackendDateTime(value);
  return dateOrNull(new Date(Math.trunc(value) * (value > MOST_SECONDS ? 1 : 1000)));
}

/** Year, month, day and so on, where the user is. */
function dateOfParts(parts: readonly unknown[]): Date | null {
  if (parts.length < 3) return null;
  const part = (at: number, fallback: number) => jsonParseIntOrNull(parts[at]) ?? fallback;
  return dateOrNull(new Date(part(0, 0), part(1, 1) - 1, part(2, 1), part(3, 0), part(4, 0), part(5, 0)));
}
