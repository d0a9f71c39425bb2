/*
 * Outgoing signals are attempted at once and again on timers, whether or not an earlier attempt
 * was confirmed. Incoming ones are filtered by kind, by addressee and by the hold they speak of
 * before `onReceived` hears them. One outgoing signal is current at a time, and a different one
 * takes its place.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { hasSameContent } from '@/core/state/same-content';
import type { ImLiveControlHandoverSignal } from '@/shared/im/live-room/im-live-control-handover-signal';

/** A message to another phone may get lost. */
const AGAIN_MS = [300, 900];
const SENT_WITHIN_MS = 2000;

type Signal = ImLiveControlHandoverSignal;

export interface HandoverWays {
  readonly send: (signal: Signal) => Promise<void>;
  /** Whether it is still true what the signal says. */
  readonly canSend: (signal: Signal) => boolean;
  readonly isForMe: (signal: Signal) => boolean;
  readonly onReceived: (signal: Signal) => void;
}

/** Sends a signal a few times, and tells each that comes a single time. */
export class LiveControlHandoverDelivery {
  /**
   * Stays set after the last repeat, so an equal signal is ignored until another replaces it or
   * `cancelOutgoing` clears it.
   */
  private sending: { readonly signal: Signal; readonly cancels: Cancel[] } | null = null;
  private lastReady: Signal | null = null;
  private lastRevoked: Signal | null = null;

  constructor(private readonly ways: HandoverWays) {}

  notify(signal: Signal): void {
    if (!this.ways.canSend(signal) || hasSameContent(this.sending?.signal, signal)) return;
    this.cancelOutgoing();
    const attempt = () => this.attempt(signal);
    // Both delays count from now, so attempts fall at 0, 300 and 900 ms.
    this.sending = { signal, cancels: AGAIN_MS.map((ms) => clock.after(ms, attempt)) };
    attempt();
  }

  cancelOutgoing(): void {
    for (const cancel of this.sending?.cancels ?? []) cancel();
    this.sending = null;
  }

  receive(signal: Signal): void {
    const { kind, roomId, liveRecordId } = signal;
    if ((kind !== 'pushReady' && kind !== 'revoked') || !this.ways.isForMe(signal)) return;
    // Comes first for both kinds: a late `pushReady` must not follow a `revoked` for the same
    // hold.
    if (isSameHold(this.lastRevoked, signal)) return;
    if (kind === 'revoked') this.lastRevoked = signal;
    else if (isSameHold(this.lastReady, signal)) return;
    else this.lastReady = signal;
    Log.i(`[LiveControlHandover] 收到本设备交接指令 type=${kind} roomId=${roomId} recordId=${liveRecordId}`);
    this.ways.onReceived(signal);
  }

  private attempt(signal: Signal): void {
    // Asked anew at each attempt, since the hold may have changed since `notify`.
    if (!this.ways.canSend(signal)) return;
    withTimeOut(this.ways.send(signal), SENT_WITHIN_MS).catch((error) =>
      Log.w('[LiveControlHandover] IM 指令发送未确认，使用有限重发或确权回退', error),
    );
  }
}

/**
 * Event id and source are left out, so a signal with a new id still counts as a repeat for the
 * same target. A null `a` never matches.
 */
const isSameHold = (a: Signal | null, b: Signal): boolean =>
  a?.roomId === b.roomId &&
  a.liveRecordId === b.liveRecordId &&
  a.targetControlTokenId === b.targetControlTokenId;
