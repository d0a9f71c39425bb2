import { clock } from '@/core/async/clock';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { filled, firstOf, from, int, type RecordOf, record } from '@/core/json/record';
import { categoryOf } from '@/core/network/api/notification/app-notification-item';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { decodePayload } from '../im/decode-payload';
import type { ImCommand } from '../im/im-command';

const SIGNAL = 'APP_NOTIFICATION_CREATED';
const DEEPEST = 6;

const Signal = record({
  signalType: filled,
  schemaVersion: from(['schemaVersion', 'schema_version'], int),
  notificationId: firstOf(['notificationId', 'notification_id', 'id'], filled),
  /** The same for several notifications of which one is enough. */
  dedupeKey: firstOf(['dedupeKey', 'dedupe_key'], filled),
  category: categoryOf,
  sourceType: firstOf(['sourceType', 'source_type'], filled),
  title: filled,
  summary: filled,
  createdAt: from(
    ['createdAt', 'created_at'],
    (value) => parseBackendDateTime(value) ?? new Date(clock.now()),
  ),
});
type Signal = RecordOf<typeof Signal>;

/** The service has something new for the user, and says in short what. */
export interface NotificationSignal extends Signal {
  readonly notificationId: string;
  readonly category: NonNullable<Signal['category']>;
}

/** Null for what says it in another way than this app knows. That the service has sent it is known before. */
export function readSignal({ param }: ImCommand): NotificationSignal | null {
  const signal = Signal.fromJson(withInner(param));
  const { signalType, schemaVersion, notificationId, category } = signal;
  if (signalType !== SIGNAL || schemaVersion !== 1 || !notificationId || !category) return null;
  return { ...signal, notificationId, category };
}

/** An envelope with what lies in it, which may be an envelope again, or the text of one. */
function withInner(value: unknown, depth = 0): JsonObject {
  const envelope = isJsonObject(value) ? value : decodePayload(value);
  if (!envelope || depth > DEEPEST) return {};
  const { param, payload, data, content } = envelope;
  const inner = [param, payload, data, content]
    .map((one) => withInner(one, depth + 1))
    .find((one) => Object.keys(one).length > 0);
  return { ...envelope, ...inner };
}

const WINDOW_MS = 120_000;
const MOST_KEPT = 200;

/** Knows what has come lately: the service may tell a thing more than once. */
export class SignalRepeats {
  private readonly heard = new Map<string, number>();

  /** Also remembers it, unless it is a repeat. */
  has({ dedupeKey, notificationId }: NotificationSignal): boolean {
    const now = clock.now();
    for (const [key, at] of this.heard) if (now - at >= WINDOW_MS) this.heard.delete(key);
    const key = dedupeKey ? `dedupe:${dedupeKey}` : `notification:${notificationId}`;
    if (this.heard.has(key)) return true;
    this.heard.set(key, now);
    if (this.heard.size > MOST_KEPT) this.heard.delete(this.heard.keys().next().value as string);
    return false;
  }
}
