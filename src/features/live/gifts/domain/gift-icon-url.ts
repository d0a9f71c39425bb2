/** Where a gift's picture can be fetched; anything else is no address. */
export function isRemoteGiftIconUrl(url: string | null): url is string {
  return /^(http|\/)/.test(url?.trim() ?? '');
}

export const preferRemote = (first: string | null, second: string | null): string | null =>
  [first, second].find(isRemoteGiftIconUrl) ?? first ?? second;

/**
 * Addresses that came before the bubble that they belong to. What is remembered of a sender is forgotten as soon as one
 * of it is used.
 */
export class WaitingGiftIcons {
  private readonly bySender = new Map<string, Map<string, string>>();

  remember(senderId: string, giftIds: readonly string[], url: string): void {
    const own = this.bySender.get(senderId) ?? new Map<string, string>();
    for (const giftId of giftIds) own.set(giftId, url);
    this.bySender.set(senderId, own);
  }

  forget(senderId: string, giftIds: readonly string[]): void {
    for (const giftId of giftIds) this.bySender.get(senderId)?.delete(giftId);
  }

  /** The gift's own, or the only one that the sender has. */
  take(senderId: string, giftId: string): string | null {
    const own = this.bySender.get(senderId);
    const found = own?.get(giftId) ?? (own?.size === 1 ? [...own.values()][0] : null) ?? null;
    if (found) this.bySender.delete(senderId);
    return found;
  }
}
