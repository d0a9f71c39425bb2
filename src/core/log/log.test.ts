/*
 * Captures what the log prints to the console and checks its pieces, its error details and its
 * silence.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Log } from './log';

let printed: string[];
beforeEach(() => {
  printed = [];
  for (const level of ['debug', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, level).mockImplementation((box: string) => {
      // Frame and divider lines don't start with this bar and a blank, so only the text remains.
      const lines = box.split('\n').filter((line) => line.startsWith('│ '));
      printed.push(`${level}: ${lines.map((line) => line.slice(2)).join('\n')}`);
    });
  }
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

// The text is trimmed before it is measured: 800 characters stay one piece, 801 become 800 and 1.
it.each([
  [' \n\t ', []],
  [` ${'a'.repeat(800)}\n`, [`debug: [X] ${'a'.repeat(800)}`]],
  ['a'.repeat(801), [`debug: [X] (1/2) ${'a'.repeat(800)}`, 'debug: [X] (2/2) a']],
])('writes a long text in pieces (%#)', (body, lines) => {
  Log.dChunks('[X] ', body);
  expect(printed).toEqual(lines);
});

it('adds the error, and where it came from', () => {
  const error = new Error('lost');
  Log.w('[X] saving', error);
  Log.e('[X] saving', 'lost', 'at save');
  expect(printed).toEqual([
    `warn: [X] saving\nError: lost\n${error.stack}`,
    'error: [X] saving\nlost\nat save',
  ]);
});

it('is silent in a release build', () => {
  // This works after the import because the flag is read anew at each write.
  vi.stubEnv('DEV', false);
  Log.d('d');
  Log.i('i');
  Log.w('w');
  Log.e('e', new Error('lost'));
  Log.dChunks('c', 'c');
  expect(printed).toEqual([]);
});
