/** What kind of conversation a channel is. */
export const ImChannelType = {
  /** Of two people. */
  personal: 1,
  /** Of a live room. */
  group: 2,
  /** With customer service. Its messages come as those of a personal one. */
  customerService: 3,
} as const;

const isOneToOne = (channelType: number) =>
  channelType === ImChannelType.personal || channelType === ImChannelType.customerService;

/** Whether a message of one type belongs into a conversation of another. */
export function matchesIncoming(scopeType: number, incomingType: number): boolean {
  return scopeType === incomingType || (isOneToOne(scopeType) && isOneToOne(incomingType));
}

export { isOneToOne };
