const SYSTEM = /^(?:c2c_)?(?:(?:administrator|customer_service)(?:_|$)|2_1_1_)/;

/** The service's own accounts are nobody to chat with. */
export const ImPersonalSessionListAllowlist = {
  allowsConversationId(id: string): boolean {
    const text = id.trim();
    return text !== '' && !SYSTEM.test(text);
  },
};
