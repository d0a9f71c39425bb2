/**
 * The lessons of youth mode, one under the other. They share one player: a flick puts the lesson to rest, its neighbour
 * comes as a still picture, and plays when it has arrived.
 */
import { EventStream } from '@/core/async/event-stream';
import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { filmSoundProvider } from '@/shared/media/film-sound';
import {
  isInterrupted,
  type VodPlaybackState,
  type VodViewToken,
} from '@/shared/media/vod/vod-playback-state';
import { vodServiceProvider } from '@/shared/media/vod/vod-service';
import { FlickPages } from '@/uikit/pager/flick-pages';
import { youthEducationCatalogRepositoryProvider } from '../../data/youth-education-catalog-repository';
import type { YouthEducationVideo } from '../../domain/youth-education-video';

export interface YouthEducationPlayerState {
  /** Empty until it is known what is watched. */
  readonly videos: readonly YouthEducationVideo[];
  /**
   * It is 0 while the list is empty, when it points at no lesson.
   */
  readonly currentIndex: number;
  readonly viewToken: VodViewToken;
  /** `ready`: there is a picture. */
  readonly phase: 'loading' | 'ready' | 'failed';
  readonly isPlaying: boolean;
  /**
   * Null until the player reports it, and again whenever a lesson is loaded.
   */
  readonly aspectRatio: number | null;
}

export class YouthEducationPlayerController extends Controller<YouthEducationPlayerState> {
  /** Somebody wants to go on before the first lesson (-1) or after the last (1). */
  readonly ends = new EventStream<1 | -1>();
  readonly pages = new FlickPages({
    // The pager has at least one page, so that loading and failure can be shown before any lesson
    // is known.
    where: () => ({ at: this.state.currentIndex, count: Math.max(1, this.state.videos.length) }),
    lift: () => this.rest(),
    // The promise may be dropped because play catches its own failures and turns them into the
    // failed phase.
    turn: (to) => void this.play(to),
    end: (way) => this.ends.emit(way),
  });
  /**
   * Opening, playing and flicking each begin a new generation. Whoever awaited something checks
   * that its own is still current before it touches the state.
   */
  private readonly loads = new Generations();
  private readonly service = this.ref.handle(vodServiceProvider);
  private readonly repository = this.ref.handle(youthEducationCatalogRepositoryProvider);
  /** The player has the lesson that is shown, and no longer the one before it. */
  private hasSource = false;
  private isCovered = false;
  /** It played when another page came over it. */
  private goesOn = false;
  /**
   * Gives up the claim on the film sound that cover took last; it does nothing while there is
   * none.
   */
  private giveSoundBack: () => void = () => {};

  constructor(private readonly videoId: string) {
    super();
  }

  protected override build(): YouthEducationPlayerState {
    const { ref } = this;
    const viewToken = this.service.createViewController();
    const stopHearing = this.service.listen((state) => this.hear(state), viewToken);
    // Only a failed lesson is tried again, so a film that plays is not restarted when the network
    // returns.
    ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.state.phase === 'failed') void this.retry();
    });
    ref.onDispose(() => {
      this.loads.end();
      stopHearing();
      this.giveSoundBack();
      void this.service.disposeViewController(viewToken);
    });
    return { videos: [], currentIndex: 0, viewToken, ...comes };
  }

  /**
   * Needs the state that build returned, because cover reads the view token from it.
   */
  protected override start(): void {
    this.cover(false);
    void this.open();
  }

  private async open(): Promise<void> {
    const load = this.loads.next();
    this.patch(comes);
    try {
      const catalog = await this.repository.readCatalog();
      const video = await this.repository.findById(this.videoId);
      if (!load.isCurrent) return;
      // The list stays empty here, so a retry opens from the start instead of playing an index.
      if (!video) return this.patch({ phase: 'failed' });
      const isListed = catalog.some(({ id }) => id === video.id);
      const videos = isListed ? catalog : [...catalog, video];
      // Searches for the id that was found, not the one in the link, as 'default' may lead to
      // lesson a. With a, b and c listed, 'b' gives 1, while 'old' is appended and gives 3.
      const at = videos.findIndex(({ id }) => id === video.id);
      this.patch({ videos, currentIndex: at });
      this.pages.jumpTo(at);
      // play begins a generation of its own, so the one held here is out of date from this point.
      await this.play(at);
    } catch (error) {
      Log.w('加载青少年视频播放源失败', error);
      if (load.isCurrent) this.patch({ phase: 'failed' });
    }
  }

  private async play(at: number): Promise<void> {
    const video = this.state.videos[at];
    if (!video) return;
    // Makes an earlier request stale: if b answers after the viewer has gone on to c, its source
    // is dropped.
    const load = this.loads.next();
    const { viewToken } = this.state;
    // Until the new source is handed over, hear ignores the player, whose reports still concern
    // the lesson before.
    this.hasSource = false;
    this.goesOn = false;
    this.patch({ currentIndex: at, ...comes });
    try {
      const source = await this.repository.readPlaySource(video.id);
      if (!load.isCurrent) return;
      // Set before the call, since reports on the new lesson may come while play is still awaited.
      this.hasSource = true;
      // A covered lesson is loaded without being started; the next line notes that it is to go on
      // once the cover is lifted.
      const { success } = await this.service.play(viewToken, source, 0, !this.isCovered);
      this.goesOn ||= this.isCovered;
      if (load.isCurrent && !success) this.patch({ phase: 'failed', isPlaying: false });
    } catch (error) {
      Log.w('播放青少年视频失败', error);
      if (load.isCurrent) this.patch({ phase: 'failed', isPlaying: false });
    }
  }

  private hear(state: VodPlaybackState): void {
    if (!this.hasSource) return;
    const { hasRenderedFirstFrame, isCompleted, isPlaying, videoAspectRatio, errorMessage } = state;
    // Comes before the error test, so a player that is reconnecting shows as loading and keeps its
    // source.
    if (state.recoveryPhase === 'reconnecting') return this.patch({ phase: 'loading', isPlaying: false });
    // A lesson that is lost begins anew when the viewer asks for it.
    if (errorMessage !== null || isInterrupted(state)) {
      // Cleared before the pause, so that a report following from it cannot overwrite the failed
      // phase.
      this.hasSource = false;
      void this.service.pause(state.token);
      return this.patch({ phase: 'failed', isPlaying: false });
    }
    // The phase and the aspect ratio are left as they are when a report says nothing new about
    // them. A completed film counts as ready, which lets a tap start it again.
    this.patch({
      ...((hasRenderedFirstFrame || isCompleted) && { phase: 'ready' }),
      ...(videoAspectRatio !== null && { aspectRatio: videoAspectRatio }),
      isPlaying,
    });
  }

  /** The finger has let go, and the pages are on their way to a neighbour. */
  private rest(): void {
    // Also drops a source still being fetched, which would otherwise start to play during the
    // flick.
    this.loads.next();
    if (this.hasSource) void this.service.pause(this.state.viewToken, false);
  }

  async togglePlayback(): Promise<void> {
    const { viewToken, phase, isPlaying } = this.state;
    if (phase !== 'ready') return;
    if (isPlaying) return void (await this.service.pause(viewToken));
    // A film that has ended is taken back to 0 before it resumes. The new isPlaying is not set
    // here but arrives through hear.
    if (this.service.stateOf(viewToken).isCompleted) await this.service.seekTo(viewToken, 0);
    const { success } = await this.service.resume(viewToken);
    if (!success) this.patch({ phase: 'failed' });
  }

  async retry(): Promise<void> {
    if (this.state.videos.length === 0) await this.open();
    else await this.play(this.state.currentIndex);
  }

  /** In milliseconds. */
  async seekTo(position: number): Promise<void> {
    const { success } = await this.service.seekTo(this.state.viewToken, position);
    if (!success) this.patch({ phase: 'failed', isPlaying: false });
  }

  /** While the guardian's page lies over it, a lesson is neither seen nor heard. */
  cover(isCovered: boolean): void {
    const { viewToken } = this.state;
    this.isCovered = isCovered;
    // The old claim goes before a new one is taken, so calling cover(false) twice, from start and
    // then from the page, leaves one claim and not two.
    this.giveSoundBack();
    this.giveSoundBack = isCovered ? () => {} : this.ref.container.handle(filmSoundProvider).take();
    if (isCovered && this.hasSource) {
      // A lesson still loading would have played by itself, so it counts as playing. One that the
      // viewer had paused gives false and stays paused afterwards.
      this.goesOn = this.state.isPlaying || this.state.phase === 'loading';
      void this.service.pause(viewToken, false);
    } else if (!isCovered && this.goesOn) {
      this.goesOn = false;
      void this.service.resume(viewToken);
    }
  }
}

/**
 * What a lesson begins with. The aspect ratio is reset as well, so that the next film does not
 * take the shape of the last.
 */
const comes = { phase: 'loading', isPlaying: false, aspectRatio: null } as const;

export const youthEducationPlayerControllerProvider = provideControllerFamily(
  'youthEducationPlayerControllerProvider',
  (videoId: string) => new YouthEducationPlayerController(videoId),
);

/** The provider of one page's player. */
export type YouthEducationPlayer = ReturnType<typeof youthEducationPlayerControllerProvider>;
