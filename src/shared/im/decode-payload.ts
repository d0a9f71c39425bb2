import { objectIn } from '@/core/json/json-codec';
import { isJsonObject, type JsonObject } from '@/core/json/json-object';

/** More than a page of history, whose messages are looked at in several rounds. */
const REMEMBERED = 64;
const remembered = new Map<string, JsonObject | null>();

/**
 * The JSON object that a payload is, or that its text holds; else null. Everybody who looks at a message does so while it
 * is news. The last texts are remembered, so each is decoded once, however many listen.
 */
export function decodePayload(payload: unknown): JsonObject | null {
  if (typeof payload !== 'string') return isJsonObject(payload) ? payload : null;
  const text = payload.trim();
  if (!text.startsWith('{')) return null;
  const known = remembered.get(text);
  if (known !== undefined) return known;
  const decoded = objectIn(text);
  remembered.set(text, decoded);
  if (remembered.size > REMEMBERED) remembered.delete(remembered.keys().next().value as string);
  return decoded;
}
