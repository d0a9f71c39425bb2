/*
 * Boils the service's answer about the user's identity check down to three words. Status 1 is
 * verified, and another status or no answer body is notVerified. A failure is unknown, save for
 * the one error code that is itself an answer.
 */
import { Log } from '@/core/log/log';
import { type AuthApi, authApiProvider } from '@/core/network/api/auth/auth-api';
import { ApiException } from '@/core/network/api-exception';
import { provide } from '@/core/state/provider';

export type YouthModeRealNameStatus = 'verified' | 'notVerified' | 'unknown';

const VERIFIED = 1;
/** The service's word for somebody who has never sent their papers. */
const NEVER_ASKED = 'A00001';

export class YouthModeRealNameRepository {
  constructor(private readonly api: Pick<AuthApi, 'getUserAuthStatus'>) {}

  /** Never fails: who can't be asked about is unknown. */
  async readStatus(): Promise<YouthModeRealNameStatus> {
    try {
      // The await has to stay inside the try: without it, a rejected call would get past the
      // catch.
      return (await this.api.getUserAuthStatus())?.status === VERIFIED ? 'verified' : 'notVerified';
    } catch (error) {
      if (error instanceof ApiException && error.code?.trim() === NEVER_ASKED) return 'notVerified';
      Log.w('青少年模式实名认证状态查询失败', error);
      return 'unknown';
    }
  }
}

export const youthModeRealNameRepositoryProvider = provide(
  'youthModeRealNameRepositoryProvider',
  (ref) => new YouthModeRealNameRepository(ref.handle(authApiProvider)),
  { keep: 'app' },
);
