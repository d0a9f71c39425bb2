/*
 * Keeps one yes or no per user in storage, under a key made from the trimmed user id.
 */
import { provide } from '@/core/state/provider';
import { type StorageService, storageServiceProvider } from '@/core/storage/storage-service';

/**
 * " 7 " and "7" share one entry.
 */
const keyOf = (userId: string) => `live_anchor_start_agreement_accepted_${userId.trim()}`;

/** Whether a user has agreed to what holds for anchors. Nobody has who isn't signed in. */
export class LiveAnchorStartAgreementRepositoryImpl {
  constructor(private readonly storage: StorageService) {}

  hasAccepted(userId: string): boolean {
    // Nothing stored counts as not accepted.
    return userId.trim() !== '' && this.storage.getBool(keyOf(userId)) === true;
  }

  async saveAccepted(userId: string, accepted: boolean): Promise<void> {
    // A blank id is skipped silently, so no entry without an owner is written.
    if (userId.trim()) await this.storage.setBool(keyOf(userId), accepted);
  }
}

export const liveAnchorStartAgreementRepositoryProvider = provide(
  'liveAnchorStartAgreementRepositoryProvider',
  (ref) => new LiveAnchorStartAgreementRepositoryImpl(ref.handle(storageServiceProvider)),
  { keep: 'app' },
);
