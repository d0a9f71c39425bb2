/*
 * Writes an anchor's ticket choice to storage, under a key that differs from user to user.
 */
import { provide } from '@/core/state/provider';
import { type StorageService, storageServiceProvider } from '@/core/storage/storage-service';

/** What an anchor means to ask of the viewers next time. */
export interface AnchorTicketDraft {
  readonly ticketEnabled: boolean;
  /** "0" for none. */
  readonly ticketPriceTierId: string;
}

export class LiveTicketPreferenceRepositoryImpl {
  constructor(private readonly storage: StorageService) {}

  async saveAnchorTicketDraft(userId: string, draft: AnchorTicketDraft): Promise<void> {
    const user = userId.trim();
    // A blank id would give different users one shared key, so nothing is written and the promise
    // still resolves.
    if (!user) return;
    // The tier id is text in the draft and a number in storage: "3" is written as 3, and "0" as 0.
    await this.storage.setObject(`live_anchor_ticket_draft_${user}`, draft, (value) => ({
      ticketEnabled: value.ticketEnabled,
      ticketPriceTierId: Number(value.ticketPriceTierId),
    }));
  }
}

export const liveTicketPreferenceRepositoryProvider = provide(
  'liveTicketPreferenceRepositoryProvider',
  (ref) => new LiveTicketPreferenceRepositoryImpl(ref.handle(storageServiceProvider)),
  { keep: 'app' },
);
