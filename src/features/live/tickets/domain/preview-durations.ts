/** The lengths to choose from, the longest first; the one in force is among them, whatever is offered. */
export const previewDurations = (offered: readonly number[], current: number): readonly number[] =>
  [...new Set([...offered, current])].filter((seconds) => seconds >= 0).sort((a, b) => b - a);
