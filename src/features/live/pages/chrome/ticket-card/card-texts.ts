const two = (number: number) => String(number).padStart(2, '0');

/** As minutes and seconds, however many minutes there are. */
export const countdownText = (seconds: number): string =>
  `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`;

const MOST = 7;

export function shortTitle(title: string): string {
  const text = title.trim();
  return text.length > MOST ? `${text.slice(0, MOST)}...` : text;
}
