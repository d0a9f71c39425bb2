/** A line of the chat that says who has given what. A combo is one line, whose quantity grows. */
export interface GiftChatNotice {
  /** Stays the same while the combo goes on. */
  readonly noticeId: string;
  readonly senderId: string;
  readonly giftId: string;
  readonly senderName: string;
  readonly giftName: string;
  readonly quantity: number;
  /** When the last of them was given. */
  readonly sentAt: number;
  readonly senderUserLevel: number | null;
  readonly senderFanClubLevel: number | null;
  readonly senderFanClubBadgeUrl: string | null;
  readonly senderFanClubBadgeThemeColor: string | null;
}
