/** Plays all streams of the page. No frame of them passes the page's own thread. */
import { type StreamEvent, StreamPlayer } from './stream-player';

export type PlayerCall =
  | { readonly pictures: WritableStream<VideoFrame> }
  | { readonly open: string }
  | { readonly sound: MessagePort | null }
  | { readonly isFrozen: boolean }
  | { readonly isCut: boolean }
  | { readonly act: 'close' | 'wipe' | 'end' };

export type PullCall = { readonly player: number } & PlayerCall;

export type PullEvent = { readonly player: number } & StreamEvent;

const STATISTICS_MS = 1000;
const players = new Map<number, StreamPlayer>();

addEventListener('message', ({ data: call }: MessageEvent<PullCall>) => {
  const { player } = call;
  // This has to be a player's first call, since it creates the player that the others look up. The
  // writer it takes locks the stream for that player.
  if ('pictures' in call) {
    const tell = (event: StreamEvent) => postMessage({ player, ...event } satisfies PullEvent);
    players.set(player, new StreamPlayer(call.pictures.getWriter(), tell));
  }
  const known = players.get(player);
  // Calls for a player that was never made, or has ended, are dropped without an answer.
  if (!known) return;
  if ('open' in call) known.open(call.open);
  else if ('sound' in call) known.playSoundTo(call.sound);
  else if ('isFrozen' in call) known.freeze(call.isFrozen);
  else if ('isCut' in call) known.cut(call.isCut);
  else if ('act' in call) known[call.act]();
  // Only after `end()` has run; from then on the timer below no longer reports for it.
  if ('act' in call && call.act === 'end') players.delete(player);
});

let countedAt = performance.now();
// Timers can be late, so the time that really passed is handed on: 1250 ms gives 1.25 seconds, and
// rates stay right.
setInterval(() => {
  const now = performance.now();
  for (const player of players.values()) player.report((now - countedAt) / 1000);
  countedAt = now;
}, STATISTICS_MS);
