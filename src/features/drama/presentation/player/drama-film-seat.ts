import { Generations } from '@/core/async/generations';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import {
  isInterrupted,
  type VodPlaybackState,
  type VodViewToken,
} from '@/shared/media/vod/vod-playback-state';
import type { VodService } from '@/shared/media/vod/vod-service';
import type { DramaRepositoryImpl } from '../../data/drama-repository';
import type { DramaEpisode } from '../../domain/drama';

/** What is drawn of one film. Where it stands isn't here: only its bar wants to know, and hears the film itself. */
export interface DramaFilm {
  readonly token: VodViewToken;
  /** `waiting`: nobody has asked for it yet. */
  readonly phase: 'waiting' | 'loading' | 'ready' | 'locked' | 'failed';
  /** Of one that isn't watched: whether it did when it was. */
  readonly isPlaying: boolean;
  readonly isRecovering: boolean;
  readonly aspectRatio: number | null;
  readonly coverUrl: string | null;
  /** For the user. */
  readonly failure: string | null;
}

interface SeatOwner {
  readonly service: VodService;
  readonly repository: DramaRepositoryImpl;
  /** Where an episode goes on, in milliseconds. */
  readonly startOf: (episode: DramaEpisode) => number;
  readonly show: (change: Partial<DramaFilm>) => void;
}

const empty = {
  isPlaying: false,
  isRecovering: false,
  aspectRatio: null,
  coverUrl: null,
  failure: null,
} as const;

const cantPlay = () =>
  pick('视频暂时无法播放，请稍后重试', "This episode can't be played right now. Please try again later");

/**
 * One of the players, for as long as the page lives. Episodes come and go on it: the one that is watched, or a neighbour,
 * which rests on its first picture.
 */
export class DramaFilmSeat {
  readonly token: VodViewToken;
  episode: DramaEpisode | null = null;
  private isWatched = false;
  private hasSource = false;
  private hasFailed = false;
  private rate = 1;
  /** An episode that is asked for makes the one before it a late one. */
  private readonly loads = new Generations();

  constructor(private readonly owner: SeatOwner) {
    this.token = owner.service.createViewController();
  }

  /** The viewer sees it from now on. */
  watch(episode: DramaEpisode, startPosition?: number): void {
    const { service } = this.owner;
    this.isWatched = true;
    if (!this.has(episode) || this.hasFailed) return void this.load(episode, startPosition);
    // Without a source yet it begins by itself when that comes.
    if (!this.hasSource) return;
    if (service.stateOf(this.token).isCompleted) void service.seekTo(this.token, 0);
    void this.goOn();
  }

  private async goOn(): Promise<void> {
    const { service, show } = this.owner;
    const { success } = await service.resume(this.token);
    if (!success && this.isWatched) show({ isPlaying: false });
  }

  /** It stays as it is until its turn comes again. */
  rest(): void {
    this.isWatched = false;
    if (this.hasSource) void this.owner.service.pause(this.token, false);
  }

  /** Answers whether it runs so now. */
  async setRate(rate: number): Promise<boolean> {
    if (rate === this.rate) return true;
    const { success } = await this.owner.service.setPlaybackRate(this.token, rate);
    if (success) this.rate = rate;
    return success;
  }

  has(episode: DramaEpisode): boolean {
    return this.episode?.id === episode.id;
  }

  async load(episode: DramaEpisode, startPosition = this.owner.startOf(episode)): Promise<void> {
    const { service, repository, show } = this.owner;
    const load = this.loads.next();
    const hadSource = this.hasSource;
    this.episode = episode;
    this.hasSource = false;
    this.hasFailed = false;
    // Its bar would go on with the film before, and let it be heard.
    if (hadSource) void service.stop(this.token);
    show({ ...empty, phase: 'loading' });
    try {
      const { isWatch, coverUrl, vodSource } = await repository.getPlaybackSource(episode.id);
      if (!load.isCurrent) return;
      show({ coverUrl: coverUrl || null });
      if (!isWatch) return show({ phase: 'locked' });
      this.hasSource = true;
      const { success } = await service.play(this.token, vodSource, startPosition, this.isWatched);
      if (load.isCurrent && !success) this.fail(cantPlay());
    } catch (error) {
      if (load.isCurrent) this.fail(userWordsOf(error) ?? cantPlay());
    }
  }

  /** With a new address, and the last picture in sight until the film moves again. */
  async restart(position: number): Promise<boolean> {
    const { service, repository, show } = this.owner;
    const { episode, token } = this;
    if (!episode) return false;
    const load = this.loads.next();
    const { isWatch, vodSource } = await repository.getPlaybackSource(episode.id);
    if (!load.isCurrent) return false;
    if (!isWatch) {
      this.hasSource = false;
      void service.stop(token);
      show({ ...empty, phase: 'locked' });
      return true;
    }
    const { success, message } = await service.recoverPlayback(token, vodSource, position);
    if (!success) Log.w(`[DramaPlayer] 播放恢复未成功 ${message}`);
    return success;
  }

  fail(failure: string): void {
    this.hasFailed = true;
    this.owner.show({ phase: 'failed', failure, isPlaying: false, isRecovering: false });
  }

  /** Answers false for what is still told of the film before. */
  hear(state: VodPlaybackState): boolean {
    if (!this.hasSource || this.hasFailed) return false;
    const isLost = isInterrupted(state);
    // One that nobody watches isn't brought back: it is asked for anew when its turn comes.
    if (state.errorMessage !== null || (isLost && !this.isWatched)) {
      this.fail(cantPlay());
      return true;
    }
    const { hasRenderedFirstFrame, isCompleted, isPlaying, videoAspectRatio } = state;
    this.owner.show({
      ...((hasRenderedFirstFrame || isCompleted) && { phase: 'ready' }),
      ...(videoAspectRatio !== null && { aspectRatio: videoAspectRatio }),
      // One that rests while another is watched hasn't been paused by the viewer.
      ...(this.isWatched && { isPlaying }),
      isRecovering: isLost,
    });
    return true;
  }

  dispose(): void {
    this.loads.end();
    void this.owner.service.disposeViewController(this.token);
  }
}
