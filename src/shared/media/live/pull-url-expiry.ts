/** When a pull address runs out, in milliseconds since the epoch; null when it doesn't say. */
export function pullUrlExpiry(url: string): number | null {
  if (!URL.canParse(url)) return null;
  const { searchParams } = new URL(url);
  const until =
    secondsOf(searchParams.get('txTime'), 16) ?? secondsOf(searchParams.get('auth_key')?.split('-')[0], 10);
  return until && until * 1000;
}

function secondsOf(text: string | null | undefined, base: 10 | 16): number | null {
  const digits = text?.trim() ?? '';
  const isNumber = base === 16 ? /^[0-9a-f]+$/i.test(digits) : /^\d+$/.test(digits);
  return (isNumber && Number.parseInt(digits, base)) || null;
}
