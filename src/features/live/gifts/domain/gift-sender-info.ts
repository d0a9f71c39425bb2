/** Who gives, as a bubble and the chat's line show them. */
export interface GiftSenderInfo {
  readonly id: string;
  readonly name: string;
  readonly avatar: string | null;
  readonly userLevel: number | null;
  readonly fanClubLevel: number | null;
  readonly fanClubBadgeUrl: string | null;
  readonly fanClubThemeColor: string | null;
}

/** The same gift of the same sender is one combo: one bubble, one line in the chat. */
export const comboKey = (senderId: string, giftId: string): string => `${senderId}::${giftId}`;
