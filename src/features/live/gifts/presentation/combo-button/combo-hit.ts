/**
 * How the combo button answers a finger: a tap is one hit; a finger that stays hits again after half a second, and from
 * then on seven times a second. Around the button a ring shows how long the combo still waits for the next hit.
 *
 * It draws nothing. Its four numbers move by themselves, and `hit-effects.ts` paints them.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { AnimatedValue } from '@/core/motion/animated-value';
import { type Curve, cubicBezier } from '@/core/motion/cubic-bezier';

/** Seven hits a second. */
export const HIT_INTERVAL_MS = 1000 / 7;
export const COUNTDOWN_MS = 2500;
const HOLD_MS = 500;
const BADGE_STAYS_MS = 800;
const PULSE_MS = Math.min(100, HIT_INTERVAL_MS);

const easeOut: Curve = cubicBezier(0, 0, 0.58, 1);
const easeInOut: Curve = cubicBezier(0.42, 0, 0.58, 1);
const easeOutCubic: Curve = cubicBezier(0.215, 0.61, 0.355, 1);

export interface ComboHitOwner {
  /** One more gift. False refuses it, which ends the press like a lifted finger. */
  onComboHit(): boolean;
  /** Nobody has hit for as long as the combo waits. */
  onCountdownExpired(): void;
  /** What hasn't been sent yet can go: the finger rests. */
  onFlushRemainder(): void;
  onPressingChanged(isPressing: boolean): void;
}

/** What only those see and feel who haven't asked for less motion. */
export interface ComboHitEffects {
  playHit(): void;
  impact(strength: 'light' | 'medium'): void;
}

export class ComboHit {
  /** 0 for a full ring, 1 for an empty one. */
  readonly ring = new AnimatedValue(0);
  readonly tapScale = new AnimatedValue(1);
  /** 0 hidden, 1 shown. */
  readonly badge = new AnimatedValue(0);
  /** How strongly the button glows, as it does while a finger stays. */
  readonly glow = new AnimatedValue(0);

  private ringPhase: 'draining' | 'filling' | 'holding' = 'draining';
  /** Null while a finger keeps the ring full. */
  private ringDeadline: number | null = null;
  private isPressing = false;
  private isRepeating = false;
  private isOver = false;
  private cancelCountdown: Cancel = () => {};
  private cancelNextHit: Cancel = () => {};
  private cancelBadgeHide: Cancel = () => {};

  constructor(
    private readonly owner: ComboHitOwner,
    private readonly effects: ComboHitEffects,
    private hasReducedMotion: boolean,
  ) {
    this.restartCountdown();
  }

  /** Answers whether the press goes on. */
  press(): boolean {
    if (this.isOver || this.isPressing) return false;
    this.isPressing = true;
    this.isRepeating = false;
    this.owner.onPressingChanged(true);
    if (!this.hit()) return false;
    this.cancelNextHit = clock.after(HOLD_MS, () => this.repeat());
    return true;
  }

  release(): void {
    if (!this.isPressing) return;
    this.isPressing = false;
    this.cancelNextHit();
    if (!this.isOver) {
      this.calmDown();
      this.restartCountdown(true);
      this.cancelBadgeHide = clock.after(BADGE_STAYS_MS, () => this.showBadge(false));
    }
    this.owner.onPressingChanged(false);
    this.owner.onFlushRemainder();
  }

  setReducedMotion(isReduced: boolean): void {
    this.hasReducedMotion = isReduced;
    if (!isReduced) return;
    this.tapScale.set(1);
    this.glow.set(0);
    if (this.badge.value > 0) this.badge.set(1);
  }

  dispose(): void {
    this.isOver = true;
    for (const cancel of [this.cancelCountdown, this.cancelNextHit, this.cancelBadgeHide]) cancel();
    for (const value of [this.ring, this.tapScale, this.badge, this.glow]) value.stop();
    if (this.isPressing) this.owner.onPressingChanged(false);
    this.isPressing = false;
  }

  private hit(isFirstOfHold = false): boolean {
    const isAccepted = this.owner.onComboHit();
    // What the hit brings about may have taken the button away.
    if (this.isOver) return false;
    if (!isAccepted) {
      this.release();
      return false;
    }
    if (isFirstOfHold) this.heatUp();
    else if (this.isRepeating && !this.hasReducedMotion) this.effects.impact('light');
    void this.pulse();
    this.fillRing();
    this.showBadge(true);
    if (!this.hasReducedMotion) this.effects.playHit();
    return true;
  }

  /** Each hit has its time. One that comes late, as on a hidden page, isn't made up for. */
  private repeat(): void {
    if (!this.hit(true)) return;
    let due = clock.now();
    const next = () => {
      due = Math.max(due + HIT_INTERVAL_MS, clock.now());
      this.cancelNextHit = clock.after(due - clock.now(), () => this.hit() && next());
    };
    next();
  }

  private heatUp(): void {
    this.isRepeating = true;
    if (this.hasReducedMotion) return;
    void this.glow.animateTo(1, 100, easeOut);
    this.effects.impact('medium');
  }

  private calmDown(): void {
    const wasRepeating = this.isRepeating;
    this.isRepeating = false;
    const ms = this.hasReducedMotion ? 0 : 280;
    void this.tapScale.animateTo(1, wasRepeating ? ms : Math.min(ms, 100), easeOutCubic);
    void this.glow.animateTo(0, ms, easeOutCubic);
  }

  /** A tap stays pressed until the finger lifts; in a hold every hit is to be seen. */
  private async pulse(): Promise<void> {
    if (this.hasReducedMotion) return;
    if (!this.isRepeating) return void this.tapScale.animateTo(0.8, 100, easeOutCubic);
    const isDeepest = await this.tapScale.animateTo(0.7, PULSE_MS * 0.4, easeOutCubic);
    if (isDeepest && this.isPressing) void this.tapScale.animateTo(0.8, PULSE_MS * 0.6, easeOutCubic);
  }

  private showBadge(isShown: boolean): void {
    this.cancelBadgeHide();
    const target = isShown ? 1 : 0;
    if (this.badge.target !== target) void this.badge.animateTo(target, this.hasReducedMotion ? 0 : 180);
  }

  private restartCountdown(keepsFilling = false): void {
    this.cancelCountdown();
    this.ringDeadline = clock.now() + COUNTDOWN_MS;
    this.cancelCountdown = clock.after(COUNTDOWN_MS, () => {
      this.ringPhase = 'draining';
      this.ring.set(1);
      this.owner.onCountdownExpired();
    });
    if (keepsFilling && this.ringPhase === 'filling' && this.ring.isMoving) return;
    if (!keepsFilling) this.ring.set(0);
    this.drainRing();
  }

  private drainRing(): void {
    if (this.ringDeadline === null || this.isPressing) return;
    this.ringPhase = 'draining';
    void this.ring.animateTo(1, this.ringDeadline - clock.now());
  }

  private async fillRing(): Promise<void> {
    this.cancelCountdown();
    this.ringDeadline = null;
    if (this.ringPhase === 'filling' && this.ring.isMoving) return;
    const drained = this.ring.value;
    if (drained === 0) {
      this.ringPhase = 'holding';
      this.ring.stop();
      return;
    }
    this.ringPhase = 'filling';
    if (!(await this.ring.animateTo(0, Math.max(400, 500 * drained), easeInOut))) return;
    this.ringPhase = 'holding';
    this.drainRing();
  }
}
