export interface Cue {
  /** In seconds. */
  readonly from: number;
  readonly to: number;
  readonly text: string;
}

/** Reads both kinds of files, which hardly differ: cues with a line of two times and the text below it. */
export function readCues(file: string): Cue[] {
  return file
    .replaceAll('\r', '')
    .split(/\n{2,}/)
    .flatMap((block) => {
      const lines = block.split('\n');
      const at = lines.findIndex((line) => line.includes('-->'));
      const [from, to] = (lines[at] ?? '').split('-->').map(secondsOf);
      const text = lines
        .slice(at + 1)
        .join('\n')
        .trim();
      return at >= 0 && from !== undefined && to !== undefined && text ? [{ from, to, text }] : [];
    });
}

/** 00:01:08,500 or 01:08.500, perhaps with settings after it. */
function secondsOf(time: string): number {
  const [clock = ''] = time.trim().split(' ');
  return clock
    .replace(',', '.')
    .split(':')
    .reduce((sum, part) => sum * 60 + Number(part), 0);
}
