/** For tests: the player's service without a host. Films take their time to come, and may lose their line. */
import { clock } from '@/core/async/clock';
import { EventStream } from '@/core/async/event-stream';
import { sleep } from '@/core/async/sleep';
import type { VodPlaySource } from '@/shared/media/vod/vod-play-source';
import {
  changes,
  initialState,
  type StateChange,
  type VodPlaybackState,
  type VodViewToken,
} from '@/shared/media/vod/vod-playback-state';
import type { VodService } from '@/shared/media/vod/vod-service';
import { failed, succeeded } from '@/shared/media/vod/vod-viewing';

/**
 * The duration of each film once it has come. At rate 1 it ends after 400 ticks of 250 ms, at rate
 * 2 after 200.
 */
export const FILM_MS = 100_000;
const TICK_MS = 250;

interface Player {
  state: VodPlaybackState;
  /**
   * Null before the first play and after a stop; `resume` fails then.
   */
  source: VodPlaySource | null;
  /**
   * Raised by each `play` and `stop`, so that an arrival still on its way can tell that it is out
   * of date.
   */
  run: number;
  rate: number;
}

type Used =
  | 'createViewController'
  | 'disposeViewController'
  | 'stateOf'
  | 'listen'
  | 'play'
  | 'pause'
  | 'resume'
  | 'stop'
  | 'seekTo'
  | 'recoverPlayback'
  | 'setPlaybackRate'
  | 'setQualityIndex';

/**
 * `Pick` holds these methods to the signatures of the real service, so a change there shows up
 * here when types are checked.
 */
export class MadeUpFilms implements Pick<VodService, Used> {
  /** How long a film takes to its first picture. */
  latency = () => 300;
  /**
   * While true, playing films fail at their next tick, and films that are started or recovered
   * don't come. Setting it back to false changes no film's state by itself.
   */
  isCut = false;
  /** Addresses that the host refuses, by their file. */
  readonly refused = new Set<string>();
  private readonly states = new EventStream<VodPlaybackState>();
  private readonly players = new Map<VodViewToken, Player>();
  /** They rest on their first pictures, or where they were paused. */
  private readonly isHeld = new Set<VodViewToken>();
  private count = 0;

  constructor() {
    // Arms itself again after each round, so one chain moves all films by the same clock.
    const tick = () => {
      for (const player of this.players.values()) this.advance(player);
      clock.after(TICK_MS, tick);
    };
    clock.after(TICK_MS, tick);
  }

  /** What is heard. */
  get heard(): readonly string[] {
    // The empty array drops out in `flatMap`, which leaves just the files of films that are
    // playing.
    return [...this.players.values()].flatMap(
      ({ state, source }) => (state.isPlaying && source?.fileId) || [],
    );
  }

  get open(): number {
    return this.players.size;
  }

  createViewController(): VodViewToken {
    // Films are found by the identity of this object; another one with the same name is another
    // film.
    const token = { name: `film ${++this.count}` };
    this.players.set(token, { state: initialState(token), source: null, run: 0, rate: 1 });
    return token;
  }

  async disposeViewController(token: VodViewToken) {
    this.players.delete(token);
  }

  /**
   * A token that is gone gets an initial state here, whereas the commands that go through `of`
   * throw.
   */
  stateOf = (token: VodViewToken) => this.players.get(token)?.state ?? initialState(token);

  /**
   * Without a token the listener hears all films.
   */
  listen: VodService['listen'] = (tell, token = null) =>
    this.states.listen((state) => (!token || token === state.token) && tell(state));

  /**
   * Sends the initial state with the wanted position at once, then the picture or a failure after
   * the latency. The answer is success either way: a failure is seen in the state alone.
   */
  async play(token: VodViewToken, source: VodPlaySource, position = 0, isVisible = true) {
    const player = this.of(token);
    player.source = source;
    const run = ++player.run;
    this.change(player, { ...initialState(token), position });
    clock.after(this.latency(), () => {
      // Two plays in a row make runs 1 and 2; the callback that holds 1 stops here and can't
      // overwrite the second film.
      if (run !== player.run) return;
      if (this.isCut) return this.change(player, changes.recoverableFailure('network'));
      if (this.refused.has(source.fileId)) return this.change(player, changes.recoverableFailure('source'));
      this.change(player, {
        ...changes.recovered,
        hasRenderedFirstFrame: true,
        isPlaying: !this.isHeld.has(token),
        duration: FILM_MS,
        videoAspectRatio: 9 / 16,
      });
    });
    // Settled before the timer fires, and read only when it does. A pause or resume during the
    // wait therefore still decides whether the film plays on arrival.
    if (isVisible) this.isHeld.delete(token);
    else this.isHeld.add(token);
    return succeeded;
  }

  async recoverPlayback(token: VodViewToken, source: VodPlaySource, position: number) {
    const player = this.of(token);
    player.source = source;
    // Unlike `play`, nothing is sent before the wait is over, and a failure is answered without
    // touching the state.
    await sleep(this.latency());
    if (this.isCut || this.refused.has(source.fileId)) return failed('no film');
    this.change(player, { ...changes.recovered, isPlaying: true, isBuffering: false, position });
    return succeeded;
  }

  async pause(token: VodViewToken) {
    this.isHeld.add(token);
    this.change(this.of(token), { isPlaying: false });
    return succeeded;
  }

  async resume(token: VodViewToken) {
    const player = this.of(token);
    this.isHeld.delete(token);
    if (!player.source) return failed('no film');
    // It has come, and may have ended since.
    if (player.state.duration > 0) this.change(player, { isPlaying: true, isCompleted: false });
    return succeeded;
  }

  async stop(token: VodViewToken) {
    const player = this.of(token);
    player.source = null;
    // Makes a pending arrival stale, or the stopped film would start after all.
    player.run++;
    this.change(player, initialState(token));
    return succeeded;
  }

  async seekTo(token: VodViewToken, position: number) {
    this.change(this.of(token), { position, isCompleted: false });
    return succeeded;
  }

  async setPlaybackRate(token: VodViewToken, rate: number) {
    this.of(token).rate = rate;
    return succeeded;
  }

  async setQualityIndex(token: VodViewToken, currentQualityIndex: number) {
    this.change(this.of(token), { currentQualityIndex });
    return succeeded;
  }

  rateOf = (token: VodViewToken) => this.of(token).rate;

  tell(token: VodViewToken, change: StateChange): void {
    this.change(this.of(token), change);
  }

  private of(token: VodViewToken): Player {
    const player = this.players.get(token);
    if (!player) throw new Error(`${token.name} has gone`);
    return player;
  }

  private advance(player: Player): void {
    const { state, rate } = player;
    if (!state.isPlaying) return;
    if (this.isCut) return this.change(player, changes.recoverableFailure('network'));
    // At rate 2 a tick adds 500 ms: 99,400 becomes 99,900, and the next tick reaches 100,400,
    // which is past the end, so the film ends instead of moving on.
    const position = state.position + TICK_MS * rate;
    if (position < FILM_MS) this.change(player, { position });
    else this.change(player, changes.ended(state));
  }

  private change(player: Player, change: StateChange): void {
    // Stored before it is sent, so a listener that asks `stateOf` gets the new state. The old
    // object stays as it was.
    player.state = { ...player.state, ...change };
    this.states.emit(player.state);
  }
}
