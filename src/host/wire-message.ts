import { decodeJson } from '@/core/json/json-codec';

/** The fields of a JSON message from outside; none, when it is no such thing. */
export function readWireMessage(data: unknown): Readonly<Record<string, unknown>> {
  try {
    return Object(decodeJson(String(data)));
  } catch {
    return {};
  }
}
