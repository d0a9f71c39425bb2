import type { ReactNode } from 'react';
import { type Deferred, deferred } from '../core/async/deferred';
import { AnimatedValue } from '../core/motion/animated-value';
import { type Curve, linear } from '../core/motion/cubic-bezier';
import type { ParsedLocation } from './location';
import type { PageRoute, Tab } from './page-route';
import type { ScreenContext } from './screen-context';

/**
 * Asked before a back press takes its screen away, the newest guard first. False keeps the screen; an answer that
 * takes its time is waited for, and further presses do nothing until then. A question is put on `top`: that is another
 * screen when more than this one would go.
 */
export type BackGuard = (top: ScreenContext) => boolean | Promise<boolean>;

export interface Guard {
  readonly mayGo: BackGuard;
  /** Asked also before the user follows a link or a notice that takes all open pages away. */
  readonly guardsLoss: boolean;
}

/** What an overlay or a page without a location shows. It finds its screen with `useScreen`. */
export type Drawing = () => ReactNode;

export type EntryKind = 'shell' | 'page' | 'overlay';

export interface EntryContent {
  readonly kind: EntryKind;
  /** The tab it belongs to, or null for what lies above all tabs. */
  readonly tab: Tab | null;
  /** For an overlay: the page that it goes away with. */
  readonly owner?: Entry | null;
  readonly location?: ParsedLocation | null;
  readonly route?: PageRoute | null;
  readonly params?: unknown;
  readonly extra?: unknown;
  readonly draw?: Drawing | null;
  readonly enterMs: number;
  readonly exitMs: number;
  /** How the progress runs over that time; evenly unless given. */
  readonly curve?: Curve;
}

/** One place in the page stack. */
export class Entry {
  private static count = 0;

  readonly key = `entry-${Entry.count++}`;
  readonly kind: EntryKind;
  readonly tab: Tab | null;
  readonly owner: Entry | null;
  /** Null for an overlay and for a page that has none. */
  readonly location: ParsedLocation | null;
  readonly route: PageRoute | null;
  readonly params: unknown;
  readonly extra: unknown;
  readonly draw: Drawing | null;
  readonly enterMs: number;
  readonly exitMs: number;
  readonly curve: Curve;
  /** 0 when it isn't there yet, 1 when it has arrived. A finger may hold it in between. */
  readonly progress = new AnimatedValue(0);
  readonly guards: Guard[] = [];
  readonly screen: ScreenContext;
  /** Whoever opened it waits here; an entry that takes this one's place takes them over. */
  done: Deferred<unknown> = deferred();
  /** Still drawn on its way out, but no longer part of the stack. */
  isLeaving = false;
  /** A finger has it: what is shown on the way follows the finger and can still go both ways. */
  isHeld = false;
  isAsking = false;

  constructor(content: EntryContent, screenOf: (entry: Entry) => ScreenContext) {
    this.kind = content.kind;
    this.tab = content.tab;
    this.owner = content.owner ?? null;
    this.location = content.location ?? null;
    this.route = content.route ?? null;
    this.params = content.params;
    this.extra = content.extra;
    this.draw = content.draw ?? null;
    this.enterMs = content.enterMs;
    this.exitMs = content.exitMs;
    this.curve = content.curve ?? linear;
    this.screen = screenOf(this);
  }
}
