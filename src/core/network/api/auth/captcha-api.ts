import { clock } from '../../../async/clock';
import { asJsonObject } from '../../../json/json-object';
import { type FieldReader, type RecordOf, type RecordReader, record, strictText } from '../../../json/record';
import { provide } from '../../../state/provider';
import { apiOf, post } from '../endpoint';

const SUCCESS = '0000';
const captchaType = 'blockPuzzle';

const needed: FieldReader<string> = (value, json, key) => {
  const found = strictText(value, json, key);
  if (found === null) throw new TypeError(`Expected a string as "${key}"`);
  return found;
};

/** A puzzle: a scene with a gap, the piece that fits there, and what the answer is given with. Pictures are Base64. */
export const CaptchaDto = record({
  originalImageBase64: needed,
  jigsawImageBase64: needed,
  token: needed,
  /** Encrypts the answer. An empty one leaves it readable. */
  secretKey: needed,
});
export type CaptchaDto = RecordOf<typeof CaptchaDto>;

/** The captcha's own envelope, inside the usual one. */
interface ResponseModel<T> {
  readonly repCode: string;
  readonly repMsg: string | null;
  readonly repData: T | null;
}

function answerOf<T>(reader: RecordReader<T> | null) {
  const envelope = record({ repCode: needed, repMsg: strictText });
  return (data: unknown): ResponseModel<T> => {
    const { repData = null } = asJsonObject(data);
    return { ...envelope.fromJson(data), repData: reader && repData ? reader.fromJson(repData) : null };
  };
}

const rows = {
  getCaptcha: post('/captcha/get', {
    body: () => ({ captchaType, clientUid: `slider-${clock.now()}`, ts: clock.now() }),
    read: answerOf(CaptchaDto),
  }),
  checkCaptcha: post('/captcha/check', {
    body: ({ pointJson, token }: { pointJson: string; token: string }) => ({
      captchaType,
      pointJson,
      token,
    }),
    read: answerOf(null),
  }),
};

export interface CaptchaApi {
  getCaptcha(): Promise<CaptchaDto>;
  /** `point` is where the piece was left. Fails when that isn't where it belongs. */
  checkCaptcha(point: string, token: string): Promise<void>;
}

/** A refusal is an ordinary error with the captcha's own words. */
export const captchaApiProvider = provide(
  'captchaApiProvider',
  (ref): CaptchaApi => {
    const api = apiOf(ref, rows);
    return {
      async getCaptcha() {
        const answer = await api.getCaptcha();
        if (!answer) throw new Error('Invalid captcha response format');
        if (answer.repCode !== SUCCESS || !answer.repData)
          throw new Error(answer.repMsg ?? 'Failed to get captcha');
        return answer.repData;
      },
      async checkCaptcha(pointJson, token) {
        const answer = await api.checkCaptcha({ pointJson, token });
        if (answer?.repCode !== SUCCESS) throw new Error(answer?.repMsg ?? 'Captcha validation failed');
      },
    };
  },
  { keep: 'app' },
);
