/** The number that belongs to the account; empty when none is bound. */
export function accountPhone(
  user: { readonly userMobile: string | null; readonly mobile: string | null } | null,
): string {
  return (user?.userMobile?.trim() || user?.mobile?.trim()) ?? '';
}

/** Of eleven digits with the middle hidden; any other number as it is. */
export function formatAccountSecurityPhone(phone: string): string {
  const number = phone.trim();
  return number.length === 11 ? `+86 ${number.slice(0, 3)}****${number.slice(-4)}` : number;
}

/** Eleven digits in groups, to be compared with one's own; any other number as it is. */
export function spacedPhone(phone: string): string {
  return phone.length === 11 ? `${phone.slice(0, 3)} ${phone.slice(3, 7)} ${phone.slice(7)}` : phone;
}
