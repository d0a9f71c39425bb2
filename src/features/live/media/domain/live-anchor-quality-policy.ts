/**
 * When an anchor's picture should be sent smaller, and when it may grow again. It only judges: whoever owns it tells it
 * the time with everything, gives it what the pusher reports, and says when a change has been made.
 */
import {
  type LiveAnchorVideoProfile,
  liveAnchorVideoProfiles,
} from '@/shared/media/live/live-anchor-video-profile';

const SECOND = 1000;
const WARM_UP = 8 * SECOND;
/** A change shows its effect before the next one. */
const REST_AFTER_SWITCH = 8 * SECOND;
/** A line that is busy so soon after the picture grew can't carry it. */
const FAILED_INCREASE = 30 * SECOND;
const MEMORY = 10 * SECOND;
const LONGEST_SILENCE = 6 * SECOND;
const BETWEEN_SAMPLES = 2 * SECOND;
const MOST_SAMPLES = 6;
const MOST_BUSY_MARKS = 32;
/** Busy marks and samples only say something over at least this long. */
const TELLING_SPAN = 4 * SECOND;
const LONGEST_RTT = 600;
const LEAST_AUDIO_KBPS = 50;

/** As the pusher reports it: kbit/s and milliseconds. */
export interface PushStatistics {
  readonly fps: number;
  readonly videoBitrate: number;
  readonly audioBitrate: number;
  readonly netSpeed: number;
  readonly rtt: number;
}

interface Sample {
  readonly at: number;
  readonly netSpeed: number;
  readonly audioBitrate: number;
}

export const profilesBestFirst = Object.keys(liveAnchorVideoProfiles) as readonly LiveAnchorVideoProfile[];

const isPositive = (value: number) => Number.isFinite(value) && value > 0;
const NEVER = Number.NEGATIVE_INFINITY;

export class LiveAnchorQualityPolicy {
  private warmAt = Number.POSITIVE_INFINITY;
  private busyMarks: readonly number[] = [];
  private samples: readonly Sample[] = [];
  private lastStatisticsAt = NEVER;
  private lastSwitchAt = NEVER;
  private lastIncreaseAt = NEVER;
  private hasFailedIncrease = false;

  /** A run of good statistics: since when, since when with a picture, and the last of them. */
  private goodSince: number | null = null;
  private growableSince: number | null = null;
  private lastGoodAt = NEVER;

  /** The pusher has begun. */
  reset(now: number): void {
    this.forget();
    this.warmAt = now + WARM_UP;
    this.lastSwitchAt = NEVER;
    this.lastIncreaseAt = NEVER;
    this.hasFailedIncrease = false;
  }

  /** The picture is sent in another size from now on. */
  didAttempt(now: number, isIncrease: boolean): void {
    this.forget();
    this.lastSwitchAt = now;
    if (isIncrease) this.lastIncreaseAt = now;
  }

  recordBusy(now: number): void {
    this.endRun();
    if (now - this.lastIncreaseAt <= FAILED_INCREASE) this.hasFailedIncrease = true;
    if (now < this.warmAt) return;
    this.prune(now);
    if (now <= (this.busyMarks.at(-1) ?? NEVER)) return;
    const marks = [...this.busyMarks, now];
    // The oldest stays, since it says how long it has been going on.
    this.busyMarks = marks.length > MOST_BUSY_MARKS ? marks.toSpliced(1, 1) : marks;
  }

  recordStats(now: number, statistics: PushStatistics, profile: LiveAnchorVideoProfile): void {
    if (now <= this.lastStatisticsAt) return;
    const isBroken = now - this.lastStatisticsAt > LONGEST_SILENCE && this.lastStatisticsAt !== NEVER;
    this.lastStatisticsAt = now;
    this.prune(now);
    const { fps, videoBitrate, audioBitrate, netSpeed, rtt } = statistics;
    const isUsable = now >= this.warmAt && isPositive(netSpeed) && isPositive(rtt);
    if (!isUsable || isBroken) {
      this.samples = [];
      this.endRun();
    }
    if (!isUsable) return;

    if (now - (this.samples.at(-1)?.at ?? NEVER) > BETWEEN_SAMPLES) {
      const reserve = isPositive(audioBitrate) ? Math.max(LEAST_AUDIO_KBPS, audioBitrate) : LEAST_AUDIO_KBPS;
      const sample = { at: now, netSpeed, audioBitrate: reserve };
      this.samples = [...this.samples, sample].slice(-MOST_SAMPLES);
    }
    const isGood = isPositive(fps) && fps >= 0.9 * liveAnchorVideoProfiles[profile].fps && rtt <= LONGEST_RTT;
    if (!isGood) return this.endRun();
    this.goodSince ??= now;
    this.growableSince = isPositive(videoBitrate) ? (this.growableSince ?? now) : null;
    this.lastGoodAt = now;
  }

  /** The line has been busy again and again. */
  shouldReduce(now: number): boolean {
    this.prune(now);
    if (now < this.warmAt || now - this.lastSwitchAt <= REST_AFTER_SWITCH) return false;
    const [first = now] = this.busyMarks;
    return this.busyMarks.length >= 3 && (this.busyMarks.at(-1) ?? now) - first >= TELLING_SPAN;
  }

  /** The best smaller picture that the line can carry; null while there is no need for one, or none is left. */
  recommendation(now: number, current: LiveAnchorVideoProfile): LiveAnchorVideoProfile | null {
    const smaller = profilesBestFirst.slice(profilesBestFirst.indexOf(current) + 1);
    const [next = null] = smaller;
    if (!next || !this.shouldReduce(now)) return null;
    const newest = this.samples.slice(-3);
    const [first, , last] = newest;
    if (!first || !last || now - last.at > LONGEST_SILENCE || last.at - first.at < TELLING_SPAN) return next;
    const median = newest.map(({ netSpeed }) => netSpeed).sort((a, b) => a - b)[1] ?? 0;
    const budget = 0.8 * median - Math.max(...newest.map(({ audioBitrate }) => audioBitrate));
    return smaller.find((profile) => liveAnchorVideoProfiles[profile].bitrate <= budget) ?? 'lowBandwidth';
  }

  shouldIncrease(now: number): boolean {
    return this.isSteady(now, this.growableSince, (this.hasFailedIncrease ? 120 : 60) * SECOND);
  }

  isRecovered(now: number): boolean {
    return this.isSteady(now, this.goodSince, 10 * SECOND);
  }

  private isSteady(now: number, since: number | null, span: number): boolean {
    return since !== null && now - this.lastGoodAt <= LONGEST_SILENCE && now - since >= span;
  }

  private forget(): void {
    this.busyMarks = [];
    this.samples = [];
    this.lastStatisticsAt = NEVER;
    this.endRun();
  }

  private endRun(): void {
    this.goodSince = null;
    this.growableSince = null;
    this.lastGoodAt = NEVER;
  }

  private prune(now: number): void {
    this.busyMarks = this.busyMarks.filter((at) => now - at <= MEMORY);
    this.samples = this.samples.filter(({ at }) => now - at <= MEMORY);
  }
}
