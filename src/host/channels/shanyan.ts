import { channel, method } from '../channel';
import { nothing, number, orNull, record, text } from '../shapes';

/** What the SDK says of each call: its own code and the carrier's, each with or without words. */
const outcome = {
  code: orNull(number),
  message: orNull(text),
  innerCode: orNull(number),
  innerDesc: orNull(text),
};

const result = record({ ...outcome, token: orNull(text) });
const preNumber = record({
  ...outcome,
  /** With stars in the middle. */
  number: orNull(text),
  /** CMCC, CUCC, CTCC or CBN. */
  telecom: orNull(text),
  protocolName: orNull(text),
  protocolUrl: orNull(text),
});

export type ShanYanResult = ReturnType<typeof result>;
export type ShanYanPreNumberResult = ReturnType<typeof preNumber>;

/**
 * The SDK with which the carrier signs a user in by the number of the SIM card.
 *
 * - `init` makes it ready; the code is 1000 when it is.
 * - `getIEnable` says whether it may use the IP address.
 * - `getPrePhoneInfo` answers the number as far as it may be shown, with 1000 or 1022.
 * - `authentication` answers a token that names the number to the service, with 1000 or 2000.
 * - `getShanyanVersion` answers the SDK's version.
 *
 * Besides, each may report the errors "not_configured", "cancelled", "unavailable" and "platform_unsupported".
 */
export const shanyanChannel = channel('shanyan', {
  init: method<{ appId: string }, ShanYanResult>(result),
  getIEnable: method<{ IEnable: boolean }, void>(nothing),
  getPrePhoneInfo: method<void, ShanYanPreNumberResult>(preNumber),
  authentication: method<void, ShanYanResult>(result),
  getShanyanVersion: method<void, string | null>(orNull(text)),
});
