/** A gift that was given in a room, on its way to the screen. */
export interface ImRoomGiftMessage {
  /** By which a repeat is known. */
  readonly dedupeKey: string;
  readonly fromUid: string;
  readonly giftId: string;
  readonly giftName: string;
  /** At least 1. */
  readonly quantity: number;
  readonly remark: string;
  readonly senderName: string;
  readonly senderAvatar: string | null;
  readonly senderProfileId: string | null;
  readonly senderLevel: number | null;
  readonly senderClubLevel: number | null;
  readonly senderBadgeThemeColor: string | null;
  readonly senderBadgeUrl: string | null;
  readonly giftIcon: string | null;
  /** Empty without a film. */
  readonly effectResourceUrl: string;
  readonly giftTypes: readonly number[];
  readonly effectTypes: readonly number[];
}
