/*
 * Turns the status and bytes of an HTTP answer into an envelope, or throws. The body is first
 * decoded leniently, so that a failed status can still carry the code it came with. Then the
 * status, the business code and the exact status are checked in that order, and what passes is
 * read again strictly, field by field.
 */
import { decodeJson } from '../json/json-codec';
import { isJsonObject, type JsonObject } from '../json/json-object';
import { strictField } from '../json/strict-field';
import { Log } from '../log/log';
import { ApiException } from './api-exception';
import { NetworkException } from './network-exception';

const SUCCESS = '00000';

/** The envelope of every answer of the service. */
export interface ApiResponse {
  readonly code: string;
  readonly success: boolean;
  readonly msg: string | null;
  readonly data: unknown;
  readonly version: string | null;
  readonly timestamp: string | null;
  readonly sign: string | null;
}

/** Reads the envelope of a success. Whatever else a server may answer is thrown as what it means. */
export function readApiResponse(response: Response, bytes: Uint8Array): ApiResponse {
  const body = jsonObjectIn(bytes);
  const code = typeof body?.code === 'string' ? body.code : null;
  if (!response.ok) throw NetworkException.badResponse(response, code);
  // Comes before the check for 200 and 201, so that a 202 with a code other than 00000 is still
  // reported as a business error.
  if (code !== null && code !== SUCCESS) {
    const msg = typeof body?.msg === 'string' ? body.msg : null;
    Log.w(`业务错误: code=${code}, msg=${msg}`);
    // The last argument is true when the answer had no text of its own and the fixed one is used.
    throw new ApiException(msg ?? 'Unknown business error', code, msg === null);
  }
  // response.ok covers 200 to 299, so a 204 gets this far and is turned away here.
  if (response.status !== 200 && response.status !== 201) {
    throw new NetworkException(`Request failed with status: ${response.status}`, response.status);
  }
  try {
    return envelopeOf(body);
  } catch (error) {
    throw ApiException.whileParsing(error);
  }
}

/** Answers null for whatever else the bytes are: a refusal may come without an envelope. */
function jsonObjectIn(bytes: Uint8Array): JsonObject | null {
  try {
    // TextDecoder replaces malformed bytes instead of throwing, so it is decodeJson that the catch
    // is there for.
    const value = decodeJson(new TextDecoder().decode(bytes));
    return isJsonObject(value) ? value : null;
  } catch {
    return null;
  }
}

function envelopeOf(body: JsonObject | null): ApiResponse {
  const text = (key: string) => strictField(body ?? {}, key, 'string', null);
  const code = text('code');
  const success = strictField(body ?? {}, 'success', 'boolean', null);
  // Bytes that held no object end here too, as an empty object has neither field. A success of
  // false is let through: it only has to be there.
  if (code === null || success === null) throw new TypeError('Not the envelope of an answer');
  return {
    code,
    success,
    msg: text('msg'),
    data: body?.data ?? null,
    version: text('version'),
    timestamp: text('timestamp'),
    sign: text('sign'),
  };
}
