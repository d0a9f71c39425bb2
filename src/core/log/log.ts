/**
 * The one way to write diagnostics. A message begins with its writer's name in square brackets and carries
 * name=value pairs. Nothing is printed, kept or sent outside development builds.
 */
const CHUNK = 800;
const WIDTH = 120;

const TOP = `┌${'─'.repeat(WIDTH - 1)}`;
const DIVIDER = `├${'┄'.repeat(WIDTH - 1)}`;
const BOTTOM = `└${'─'.repeat(WIDTH - 1)}`;

type Level = 'debug' | 'info' | 'warn' | 'error';

const isDevelopment = () => import.meta.env?.DEV === true;

function write(level: Level, message: string, error?: unknown, stack?: string): void {
  if (!isDevelopment()) return;
  const trace = stack ?? (error instanceof Error && error.stack);
  const sections = [message, error === undefined ? '' : String(error), trace || ''].filter(Boolean);
  const body = sections.map((section) => section.replace(/^/gm, '│ ')).join(`\n${DIVIDER}\n`);
  console[level](`${TOP}\n${body}\n${BOTTOM}`);
}

export const Log = {
  /** For who would have to work for a line that nobody reads. */
  get isOn() {
    return isDevelopment();
  },
  d: (message: string, error?: unknown) => write('debug', message, error),
  i: (message: string) => write('info', message),
  w: (message: string, error?: unknown, stack?: string) => write('warn', message, error, stack),
  e: (message: string, error?: unknown, stack?: string) => write('error', message, error, stack),

  /** A long text, such as a raw message, in numbered pieces. */
  dChunks(prefix: string, body: string): void {
    const text = body.trim();
    if (!text) return;
    if (text.length <= CHUNK) return write('debug', prefix + text);
    const count = Math.ceil(text.length / CHUNK);
    for (let i = 0; i < count; i++) {
      write('debug', `${prefix}(${i + 1}/${count}) ${text.slice(i * CHUNK, (i + 1) * CHUNK)}`);
    }
  },
};
