/**
 * Youth mode on this phone, and what the service is told of it. The guardian's password itself is nowhere: its digest
 * stays here, and the service gets it encrypted.
 */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { Env } from '@/core/config/env';
import { PayPasswordCipher } from '@/core/crypto/pay-password-cipher';
import { Log } from '@/core/log/log';
import { type UserTeenModeApi, userTeenModeApiProvider } from '@/core/network/api/user/user-teen-mode-api';
import { NetworkException } from '@/core/network/network-exception';
import { isRefusal } from '@/core/network/refusal';
import { provide } from '@/core/state/provider';
import { type StorageService, storageServiceProvider } from '@/core/storage/storage-service';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { youthModeKeys } from '@/shared/navigation/youth-mode-state';

const PROMPT_KEY = 'youth_mode_prompt_last_shown_date';

export class YouthModeRepository {
  /** The password as it went out to turn the mode off, until there is an answer. */
  private turningOff: string | null = null;

  constructor(
    private readonly storage: StorageService,
    private readonly api: UserTeenModeApi,
  ) {}

  verifyPassword(password: string): boolean {
    return this.storage.getString(youthModeKeys.digest)?.trim() === digestOf(password);
  }

  async enable(password: string): Promise<void> {
    const encrypted = PayPasswordCipher.encryptTeenPassword(password);
    await this.api.setTeenPassword({ password: encrypted, confirmation: encrypted });
    await this.api.setTeen({ password: encrypted });
    // In this order no moment has a lock without its password.
    await kept(this.storage.setString(youthModeKeys.digest, digestOf(password)));
    await kept(this.storage.setBool(youthModeKeys.isOn, true));
  }

  /**
   * For a guardian whose password has been verified: what the service says to it then changes nothing. Whose session has
   * ended could neither sign in under the lock nor open it. Only without an answer does the lock stay.
   */
  async disableWithPassword(password: string): Promise<void> {
    // The service only knows how to turn it round. Encrypted anew, a second try would turn it on again.
    this.turningOff ??= PayPasswordCipher.encryptTeenPassword(password);
    try {
      await this.api.setTeen({ password: this.turningOff });
    } catch (error) {
      if (!hasRefused(error)) throw error;
      Log.w('青少年模式：服务端未同意关闭，监护密码已在本机验证', error);
    }
    this.turningOff = null;
    await kept(this.storage.remove(youthModeKeys.isOn));
    await kept(this.storage.remove(youthModeKeys.digest));
  }

  markPromptShown(now: Date): Promise<void> {
    return kept(this.storage.setString(PROMPT_KEY, formatAbsoluteDate(now)));
  }

  hasShownPromptOn(now: Date): boolean {
    return this.storage.getString(PROMPT_KEY) === formatAbsoluteDate(now);
  }
}

function digestOf(password: string): string {
  return bytesToHex(sha256(utf8ToBytes(`${Env.instance.guardianDigestPrefix}:${password}`)));
}

async function kept(writing: Promise<boolean>): Promise<void> {
  if (!(await writing)) throw new Error('The phone keeps no preferences');
}

/** Also without words of its own, as to a session that has ended. */
function hasRefused(error: unknown): boolean {
  return isRefusal(error) || (error instanceof NetworkException && (error.statusCode ?? 500) < 500);
}

export const youthModeRepositoryProvider = provide(
  'youthModeRepositoryProvider',
  (ref) => new YouthModeRepository(ref.handle(storageServiceProvider), ref.handle(userTeenModeApiProvider)),
  { keep: 'app' },
);
