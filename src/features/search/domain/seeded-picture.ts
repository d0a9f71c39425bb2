/** Stands in for a cover that there isn't: colours that belong to this one thing, drawn here, so that nobody hears of it. */
export function seededPicture(seed: string): string {
  let hue = 0;
  for (const letter of seed) hue = (hue * 31 + letter.charCodeAt(0)) % 360;
  const colour = (turn: number, light: number) => `hsl(${(hue + turn) % 360} 70% ${light}%)`;
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="480" height="640"><defs><linearGradient id="g" x2="1" y2="1">` +
    `<stop stop-color="${colour(0, 86)}"/><stop offset="1" stop-color="${colour(50, 74)}"/></linearGradient></defs>` +
    `<rect width="480" height="640" fill="url(#g)"/><circle cx="360" cy="170" r="90" fill="#fff" opacity=".35"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}
