/** What texts say about tickets and passwords, where there is no better sign. */

/** The service tells the chat that the viewer's free seconds are over. */
export const isLiveTicketPreviewEndedNoticeText = (text: string): boolean => text.includes('您的试看已结束');

/** Somebody was removed because their app can't do what the room's tickets need. */
export function isTicketSettingsKick(reason: string): boolean {
  const word = reason.trim().toLowerCase();
  return word === 'ua' || /ticket|client_version|ua_version|incompatible/.test(word);
}

/** The password as it may be shown and sent; empty for anything but four digits. */
export function displayFourDigitPassword(password: string): string {
  const digits = password.trim();
  return /^\d{4}$/.test(digits) ? digits : '';
}
