/** The custom property of a token: `space12` of the group `space` is `--mv-space-12`. */
export function themeProperty(group: string, token: string): string {
  const name = token
    .replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)
    .replace(/([a-z]{2})(\d)/, '$1-$2')
    .replace(`${group}-`, '');
  return `--mv-${group}-${name}`;
}
