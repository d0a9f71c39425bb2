/*
 * Keeps at most one ban for each anchor, by the anchor's id. Nothing runs when a ban's time is up:
 * `of` compares its end with the clock, so a lapsed one stays in the map but is answered as null
 * until a new ban replaces it or `lift` removes it.
 */
import { clock } from '@/core/async/clock';
import type { Ids } from '../ids';
import { worldPart } from '../world';

/** An operator's word that somebody may not be live for a while. */
export interface AnchorBan {
  id: string;
  reason: string;
  durationName: string;
  /** 0 for ever. */
  minutes: number;
  at: number;
  /** Null for ever. */
  until: number | null;
}

export const banDurations = [
  { name: '10分钟', minutes: 10 },
  { name: '1天', minutes: 24 * 60 },
  { name: '7天', minutes: 7 * 24 * 60 },
  { name: '永久', minutes: 0 },
] as const;

export class AnchorBans {
  private readonly all = new Map<string, AnchorBan>();

  constructor(private readonly ids: Ids) {}

  /** Null for who may be live. */
  of(anchorId: string): AnchorBan | null {
    const ban = this.all.get(anchorId);
    return ban && (ban.until === null || ban.until > clock.now()) ? ban : null;
  }

  ban(anchorId: string, reason: string, { name, minutes }: (typeof banDurations)[number]): AnchorBan {
    const at = clock.now();
    // 0 minutes is falsy and so gives null, a ban without an end; 10 minutes give `at` + 600,000
    // ms.
    const until = minutes ? at + minutes * 60_000 : null;
    const ban = { id: this.ids.next(), reason, durationName: name, minutes, at, until };
    this.all.set(anchorId, ban);
    return ban;
  }

  lift(anchorId: string): void {
    this.all.delete(anchorId);
  }
}

export const anchorBans = worldPart('anchorBans', ({ ids }) => new AnchorBans(ids));
