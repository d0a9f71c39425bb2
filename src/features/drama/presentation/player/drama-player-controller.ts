/**
 * One drama under a thumb. Three players sit in a ring, each for as long as the page lives: the one that is watched, and
 * its neighbours, which rest on their first pictures. A flick puts one player to rest, lets the next go on, and changes
 * which episode is watched; nothing is mounted, moved or handed over.
 */
import { afterFrame } from '@/core/async/after-frame';
import { EventStream } from '@/core/async/event-stream';
import { pick } from '@/core/l10n/pick';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { hasSameContent } from '@/core/state/same-content';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { filmSoundProvider } from '@/shared/media/film-sound';
import type { VodPlaybackState } from '@/shared/media/vod/vod-playback-state';
import type { VodQualityOption } from '@/shared/media/vod/vod-quality-option';
import { vodServiceProvider } from '@/shared/media/vod/vod-service';
import type { VodOperationResult } from '@/shared/media/vod/vod-viewing';
import { FLICK_SEATS, seatOfPage } from '@/uikit/pager/flick-pager';
import { FlickPages } from '@/uikit/pager/flick-pages';
import { dramaPlaybackHistoryRepositoryProvider } from '../../data/drama-playback-history-repository';
import { dramaPlaybackPreferenceRepositoryProvider } from '../../data/drama-playback-preference-repository';
import { dramaRepositoryProvider } from '../../data/drama-repository';
import type { DramaEpisode } from '../../domain/drama';
import { completedEpisodeIds, lastPositionOf, resumePositionOf } from '../../domain/playback-history';
import { preferenceOf, qualityIndexFor } from '../../domain/playback-preference';
import { type DramaFilm, DramaFilmSeat } from './drama-film-seat';
import { FilmRecovery } from './film-recovery';
import { WatchProgress } from './watch-progress';

export interface DramaPlayerArgs {
  readonly dramaId: string;
  readonly episodeId: string;
  /** Goes on with the episode that was watched last, where it stood. */
  readonly resumesFromHistory: boolean;
}

export interface DramaPlayerState {
  readonly title: string;
  readonly synopsis: string;
  readonly coverUrl: string | null;
  readonly episodeCount: number;
  /** Until the list is there, the one that is watched. */
  readonly episodes: readonly DramaEpisode[];
  readonly completedEpisodeIds: ReadonlySet<string>;
  /** Which of them is watched. */
  readonly at: number;
  /** Which of them sits on the first seat, or would. */
  readonly first: number;
  /** By their seats. */
  readonly films: readonly DramaFilm[];
  readonly uiVisible: boolean;
  /** The finger looks for another place in the film. */
  readonly isSeeking: boolean;
  readonly playbackRate: number;
  /** The finger holds the picture, which makes it run at double speed. */
  readonly longPressSpeeding: boolean;
  /** A speed other than the film's own stays. */
  readonly speedLocked: boolean;
}

const FAST = 2;
/** So far the holding finger goes down to keep the speed, or to give it up. */
const LOCK_PX = 60;

export const filmAt = ({ films, first }: DramaPlayerState, index: number): DramaFilm =>
  films[seatOfPage(index, first)] as DramaFilm;

/** Until the list is there, only the episode that plays is known. */
export const hasEpisodeList = ({ episodes }: DramaPlayerState): boolean =>
  episodes.some(({ episodeNumber }) => episodeNumber > 0);

/** The drama's own words over the picture. */
export const hasDramaInfo = ({ uiVisible, isSeeking }: DramaPlayerState): boolean => uiVisible && !isSeeking;

export class DramaPlayerController extends Controller<DramaPlayerState> {
  /** Somebody wants to go on before the first episode (-1) or after the last (1). */
  readonly ends = new EventStream<1 | -1>();
  readonly pages = new FlickPages({
    where: () => ({ at: this.state.at, count: this.state.episodes.length }),
    lift: (to) => this.handOver(to),
    turn: (to) => this.turn(to),
    end: (way) => (hasEpisodeList(this.state) ? this.ends.emit(way) : void this.loadEpisodes()),
    canTurn: () => !this.isHeld,
  });
  private readonly service = this.ref.handle(vodServiceProvider);
  private readonly repository = this.ref.handle(dramaRepositoryProvider);
  private readonly seats: readonly DramaFilmSeat[] = Array.from(
    { length: FLICK_SEATS },
    (_, place) =>
      new DramaFilmSeat({
        service: this.service,
        repository: this.repository,
        startOf: (episode) => this.startOf(episode),
        show: (change) => this.show(place, change),
      }),
  );
  private readonly recovery = new FilmRecovery(this.ref, {
    isWanted: () => this.isWanted,
    restart: () => this.seat.restart(this.progress.position),
    giveUp: () =>
      this.seat.fail(pick('网络恢复失败，请重试', 'Unable to restore playback. Please try again.')),
  });
  private progress!: WatchProgress;
  private userId: string | null = null;
  /** The episode that is watched, or that the pages are on their way to. */
  private watched = 0;
  private isWanted = true;
  private isHeld = false;
  /** Those seats whose film has the size that the viewer wants, with the sizes that it was chosen from. */
  private readonly sized = new Map<DramaFilmSeat, readonly VodQualityOption[]>();
  private hasEnded = false;
  private isListing = false;
  private giveSoundBack: () => void = () => {};
  /** It was left while it played. */
  private goesOn = false;

  constructor(private readonly args: DramaPlayerArgs) {
    super();
  }

  protected override build(): DramaPlayerState {
    const { ref } = this;
    const { episodeId, resumesFromHistory } = this.args;
    this.userId = ref.container.read(currentUserIdProvider);
    this.progress = this.progressOf(this.userId);
    const stopHearing = this.service.listen((state) => this.hear(state));
    ref.onDispose(() => {
      stopHearing();
      this.progress.save();
      for (const seat of this.seats) seat.dispose();
    });
    // What was watched until now isn't lost with the app.
    ref.listen(inForegroundProvider, (isInFront) => !isInFront && this.progress.save());
    ref.listen(networkReachabilityRecoveryProvider, () => this.networkIsBack());
    ref.listen(currentUserIdProvider, (userId) => void this.changeUser(userId));

    const history = this.progress.history;
    const target = (resumesFromHistory && history.lastEpisodeId) || episodeId;
    return {
      title: '',
      synopsis: '',
      coverUrl: null,
      episodeCount: 0,
      episodes: [{ id: target, episodeNumber: 0, isWatch: true }],
      completedEpisodeIds: completedEpisodeIds(history),
      at: 0,
      first: 0,
      films: this.seats.map(({ token }) => ({
        token,
        phase: 'waiting',
        isPlaying: false,
        isRecovering: false,
        aspectRatio: null,
        coverUrl: null,
        failure: null,
      })),
      uiVisible: true,
      isSeeking: false,
      playbackRate: 1,
      longPressSpeeding: false,
      speedLocked: false,
    };
  }

  protected override start(): void {
    const episode = this.episode as DramaEpisode;
    this.ref.onDispose(() => this.giveSoundBack());
    this.cover(false);
    const { resumesFromHistory } = this.args;
    this.watch(0, resumesFromHistory ? lastPositionOf(this.progress.history, episode.id) : 0);
    void this.loadDetail();
    void this.loadEpisodes();
  }

  // ── the drama ─────────────────────────────────────────────────────────────────────────────────────────────────────

  private async loadDetail(): Promise<void> {
    try {
      const detail = await this.repository.getDramaDetail(this.args.dramaId, 'silent');
      const { title, synopsis, coverUrl, episodeCount } = detail;
      this.patch({ title, synopsis, coverUrl: coverUrl || null, episodeCount });
    } catch (error) {
      Log.w('[DramaPlayer] loadMetaData:failed detail', error);
    }
  }

  /** Also for whoever misses them after a failure. */
  async loadEpisodes(): Promise<void> {
    if (this.isListing) return;
    this.isListing = true;
    try {
      const episodes = await this.repository.getDramaEpisodes(this.args.dramaId, 'silent');
      const { episode } = this;
      if (!this.ref.isCurrent || episodes.length === 0 || !episode) return;
      const byId = episodes.findIndex(({ id }) => id === episode.id);
      // A link may name an episode by its number.
      const found = byId >= 0 ? byId : episodes.findIndex((one) => one.episodeNumber === Number(episode.id));
      const at = Math.max(0, found);
      this.watched = at;
      // The film that plays stays on its seat.
      this.update((state) => ({
        ...state,
        episodes,
        at,
        first: at,
        episodeCount: state.episodeCount || episodes.length,
      }));
      this.pages.jumpTo(at);
      if (byId < 0) return this.watch(at, this.args.resumesFromHistory ? undefined : 0);
      this.progress.episode = episodes[at] ?? episode;
      this.fill();
    } catch (error) {
      Log.w('[DramaPlayer] loadMetaData:failed episodes', error);
    } finally {
      this.isListing = false;
    }
  }

  private progressOf(userId: string | null): WatchProgress {
    const histories = this.ref.handle(dramaPlaybackHistoryRepositoryProvider);
    return new WatchProgress(histories, this.args.dramaId, userId, (history) =>
      this.patch({ completedEpisodeIds: completedEpisodeIds(history) }),
    );
  }

  /** Who signs in from here watches on as themselves, and may watch what was locked. */
  private async changeUser(userId: string | null): Promise<void> {
    const { episode, position } = this.progress;
    this.progress.save();
    this.userId = userId;
    this.progress = this.progressOf(userId);
    if (episode) this.progress.begin(episode, position);
    this.patch({ completedEpisodeIds: completedEpisodeIds(this.progress.history) });
    for (const [place, seat] of this.seats.entries())
      if (this.state.films[place]?.phase === 'locked') seat.episode = null;
    // Beneath the page on which they do it, it waits for that to go.
    if (this.isWanted && this.film.phase === 'locked') this.watch(this.watched);
    this.fill();
    try {
      const episodes = await this.repository.getDramaEpisodes(this.args.dramaId, 'silent');
      const isSame = episodes.map(({ id }) => id).join() === this.state.episodes.map(({ id }) => id).join();
      if (this.ref.isCurrent && isSame) this.patch({ episodes });
    } catch (error) {
      Log.w('[DramaPlayer] loadMetaData:failed episodes', error);
    }
  }

  private networkIsBack(): void {
    if (this.state.title === '') void this.loadDetail();
    if (!hasEpisodeList(this.state)) void this.loadEpisodes();
    if (this.film.phase === 'failed' && this.isWanted) void this.retryCurrentEpisode();
  }

  // ── who is watched ────────────────────────────────────────────────────────────────────────────────────────────────

  private get episode(): DramaEpisode | undefined {
    return this.state.episodes[this.watched];
  }

  private get seat(): DramaFilmSeat {
    return this.seats[seatOfPage(this.watched, this.state.first)] as DramaFilmSeat;
  }

  private get film(): DramaFilm {
    return filmAt(this.state, this.watched);
  }

  /** The finger has let go, and the pages are on their way: the films change now, so that two never play at once. */
  private handOver(to: number): void {
    if (to === this.watched) return;
    this.progress.leave();
    this.recovery.cancel();
    this.seat.rest();
    this.watch(to);
  }

  /** The pages have arrived: the neighbours are others now. */
  private turn(to: number): void {
    this.patch({ at: to, isSeeking: false });
    // The frame in which they arrive has enough to draw.
    afterFrame(() => {
      if (!this.ref.isCurrent) return;
      this.progress.settle();
      this.fill();
    });
  }

  private watch(index: number, startPosition?: number): void {
    this.watched = index;
    this.isWanted = true;
    this.hasEnded = false;
    const { episode, seat } = this;
    if (!episode) return;
    const isThere = seat.has(episode) && this.film.phase === 'ready';
    const position = isThere ? this.service.stateOf(seat.token).position : this.startOf(episode);
    this.progress.begin(episode, startPosition ?? position);
    seat.setRate(this.state.playbackRate);
    seat.watch(episode, startPosition);
  }

  /** The neighbours come when the one that is watched has a picture, so that they don't take its bandwidth. */
  private fill(): void {
    const { episodes, at, first } = this.state;
    if (at !== this.watched || ['waiting', 'loading'].includes(this.film.phase)) return;
    for (const index of [at + 1, at - 1]) {
      const episode = episodes[index];
      const seat = this.seats[seatOfPage(index, first)] as DramaFilmSeat;
      if (episode && !seat.has(episode)) void seat.load(episode);
    }
  }

  private startOf(episode: DramaEpisode): number {
    return resumePositionOf(this.progress.history, episode.id);
  }

  // ── what the films tell ───────────────────────────────────────────────────────────────────────────────────────────

  private hear(state: VodPlaybackState): void {
    const seat = this.seats.find(({ token }) => token === state.token);
    if (!seat?.hear(state)) return;
    this.giveSize(seat, state);
    if (seat !== this.seat) return;
    this.recovery.follow(state);
    const { recoveryPhase, isPlaying, position, duration, isCompleted } = state;
    if (recoveryPhase === 'idle' && isPlaying && position > 0) this.progress.follow(position, duration);
    if (isCompleted && !this.hasEnded) this.end();
    else if (!isCompleted) this.hasEnded = false;
    this.fill();
  }

  /** The next episode goes on by itself, unless the finger still looks for something in this one. */
  private end(): void {
    this.hasEnded = true;
    this.progress.save();
    const { at, episodes, isSeeking } = this.state;
    if (!isSeeking && at === this.watched && at + 1 < episodes.length) void this.pages.turnTo(at + 1);
  }

  private giveSize(seat: DramaFilmSeat, state: VodPlaybackState): void {
    const { hasRenderedFirstFrame, isLoadingQualities, isSwitchingQuality, qualities } = state;
    if (!hasRenderedFirstFrame || isLoadingQualities || isSwitchingQuality || qualities.length < 2) return;
    // They are read anew for each film, and for one that comes back after a cut in whatever size the line carries.
    if (this.sized.get(seat) === qualities) return;
    this.sized.set(seat, qualities);
    const wish = this.preferences.loadQualityPreference(this.args.dramaId, this.userId);
    const index = qualityIndexFor(wish, qualities);
    if (index !== state.currentQualityIndex) void this.service.setQualityIndex(seat.token, index);
  }

  // ── what the viewer does ──────────────────────────────────────────────────────────────────────────────────────────

  async selectEpisode(episodeId: string): Promise<void> {
    const index = this.state.episodes.findIndex(({ id }) => id === episodeId);
    if (index < 0) return;
    if (index === this.watched) {
      if (!this.film.isPlaying) await this.togglePlayPause();
      return;
    }
    this.handOver(index);
    this.pages.jumpTo(index);
    this.turn(index);
  }

  /** From where it stood. */
  async retryCurrentEpisode(): Promise<void> {
    const { episode, seat } = this;
    this.recovery.cancel();
    this.isWanted = true;
    if (episode) await seat.load(episode, this.progress.position || this.startOf(episode));
  }

  async togglePlayPause(): Promise<void> {
    const { film, service } = this;
    // One that still comes begins by itself.
    if (film.phase !== 'ready' && film.phase !== 'failed' && !film.isRecovering) return;
    if (film.isPlaying || film.isRecovering) {
      this.isWanted = false;
      this.recovery.cancel();
      await service.pause(film.token);
      this.progress.save();
      return;
    }
    await this.play();
  }

  private async play(): Promise<void> {
    const { token, phase } = this.film;
    const { watched } = this;
    this.isWanted = true;
    // The last episode, which nothing followed.
    if (this.service.stateOf(token).isCompleted) await this.service.seekTo(token, 0);
    const isOn = phase === 'ready' && (await this.service.resume(token)).success;
    if (!isOn && watched === this.watched) await this.retryCurrentEpisode();
  }

  /** In milliseconds. It goes on from there. */
  async seekAndPlay(position: number): Promise<void> {
    const { token, phase } = this.film;
    if (phase !== 'ready') return;
    this.isWanted = true;
    const { success } = await this.service.seekTo(token, position);
    if (success) this.progress.position = position;
    await this.service.resume(token);
  }

  onProgressDrag(isSeeking: boolean): void {
    this.patch({ isSeeking, uiVisible: true });
  }

  toggleUiVisible(): void {
    this.update((state) => ({ ...state, uiVisible: !state.uiVisible }));
  }

  /** The finger holds the picture. Until it lets go, it turns no page. */
  async onVideoLongPressStart(): Promise<void> {
    this.isHeld = true;
    if (!this.film.isPlaying) return;
    if (this.state.speedLocked) return this.patch({ longPressSpeeding: true });
    if (!(await this.setRate(FAST))) return;
    if (this.isHeld) this.patch({ longPressSpeeding: true });
    else await this.setRate(1);
  }

  /** `down`: how far the finger is below the place where it began. */
  async onVideoLongPressMove(down: number): Promise<void> {
    const { longPressSpeeding, speedLocked } = this.state;
    if (!longPressSpeeding || down < LOCK_PX) return;
    this.patch({ longPressSpeeding: false, speedLocked: !speedLocked });
    if (speedLocked) await this.setRate(1);
  }

  async onVideoLongPressEnd(): Promise<void> {
    this.isHeld = false;
    const { longPressSpeeding, speedLocked } = this.state;
    if (!longPressSpeeding) return;
    this.patch({ longPressSpeeding: false });
    if (!speedLocked) await this.setRate(1);
  }

  /** It stays for all episodes until the player is closed. */
  async setPlaybackRate(rate: number): Promise<void> {
    if (await this.setRate(rate)) this.patch({ longPressSpeeding: false, speedLocked: rate !== 1 });
  }

  private async setRate(playbackRate: number): Promise<boolean> {
    const isSet = await this.seat.setRate(playbackRate);
    if (isSet) this.patch({ playbackRate });
    return isSet;
  }

  /** It stays for this drama. */
  async setQualityIndex(index: number): Promise<VodOperationResult> {
    const { token } = this.film;
    const { qualities } = this.service.stateOf(token);
    const result = await this.service.setQualityIndex(token, index);
    if (result.success) {
      const wish = preferenceOf(qualities, index);
      await this.preferences.saveQualityPreference(this.args.dramaId, wish, this.userId);
      // The neighbours have come in the size before it.
      for (const seat of this.sized.keys()) if (seat.token !== token) this.sized.delete(seat);
    }
    return result;
  }

  /** While another page lies over the player it is neither seen nor heard. */
  cover(isCovered: boolean): void {
    this.giveSoundBack();
    this.giveSoundBack = isCovered ? () => {} : this.ref.container.handle(filmSoundProvider).take();
    if (isCovered && this.isWanted) {
      this.goesOn = true;
      this.isWanted = false;
      this.recovery.cancel();
      this.progress.save();
      this.seat.rest();
    } else if (!isCovered && this.goesOn) {
      this.goesOn = false;
      this.watch(this.watched);
    }
  }

  private get preferences() {
    return this.ref.container.handle(dramaPlaybackPreferenceRepositoryProvider);
  }

  private show(place: number, change: Partial<DramaFilm>): void {
    const before = this.state.films[place] as DramaFilm;
    const after = { ...before, ...change };
    if (!hasSameContent(before, after)) this.patch({ films: this.state.films.with(place, after) });
  }
}

export const dramaPlayerControllerProvider = provideControllerFamily(
  'dramaPlayerControllerProvider',
  (args: DramaPlayerArgs) => new DramaPlayerController(args),
  // From a player one gets to its drama, and from there to the same episode again: each page has a player of its own.
  { key: (args) => args },
);

/** The provider of one page's player. */
export type DramaPlayer = ReturnType<typeof dramaPlayerControllerProvider>;
