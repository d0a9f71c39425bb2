/**
 * Pictures that play, apart from the pages that show them: a page may come, be covered and go, and the picture plays on
 * without a break.
 *
 *     const surfaces = container.handle(surfacesProvider);
 *     const picture = surfaces.open(() => <NativeView …/>);   // mounted once, until it is closed
 *     <MediaSlot surface={picture} />                         // in a page with `ground: 'clear'`: here it is seen
 *     surfaces.float(picture, { … });                         // over everything, until `surfaces.dock(picture)`
 *     surfaces.close(picture);
 *
 * A provider opens its surface in `start`, not while it is built.
 */
import type { ReactNode } from 'react';
import { Controller, provideController } from '@/core/state/provider';
import type { Entry } from '@/router/entry';

export interface Surface {
  readonly key: string;
  readonly draw: () => ReactNode;
}

/** An element of a page over which a surface may be seen. */
export interface Slot {
  /** The name of the element as an anchor in CSS. */
  readonly anchor: string;
  readonly entry: Entry;
  readonly corner: number;
}

/** The small window. The host draws its title and its button, since it lies over the page. */
export interface SmallWindow {
  /** In logical pixels of the app's frame. */
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly corner: number;
  readonly title: string;
  readonly closeLabel: string;
  /** How near to the frame's edges it may be dragged. */
  readonly margins: {
    readonly top: number;
    readonly right: number;
    readonly bottom: number;
    readonly left: number;
  };
  readonly onTap: () => void;
  readonly onClose: () => void;
}

export interface OpenSurface {
  readonly surface: Surface;
  readonly slots: readonly Slot[];
  readonly window: SmallWindow | null;
}

let opened = 0;

export class Surfaces extends Controller<readonly OpenSurface[]> {
  protected override build(): readonly OpenSurface[] {
    return [];
  }

  open(draw: () => ReactNode): Surface {
    const surface = { key: `surface-${++opened}`, draw };
    this.update((open) => [...open, { surface, slots: [], window: null }]);
    return surface;
  }

  close(surface: Surface): void {
    this.update((open) => open.filter((other) => other.surface !== surface));
  }

  float(surface: Surface, window: SmallWindow): void {
    this.change(surface, () => ({ window }));
  }

  dock(surface: Surface): void {
    this.change(surface, () => ({ window: null }));
  }

  /** The finger has taken the small window there. */
  moveWindow(surface: Surface, x: number, y: number): void {
    this.change(surface, ({ window }) => ({ window: window && { ...window, x, y } }));
  }

  /** Answers how to take it away. Slots are the business of `MediaSlot`. */
  addSlot(surface: Surface, slot: Slot): () => void {
    this.change(surface, ({ slots }) => ({ slots: [...slots, slot] }));
    return () => this.change(surface, ({ slots }) => ({ slots: slots.filter((other) => other !== slot) }));
  }

  private change(surface: Surface, how: (now: OpenSurface) => Partial<OpenSurface>): void {
    this.update((open) => open.map((now) => (now.surface === surface ? { ...now, ...how(now) } : now)));
  }
}

export const surfacesProvider = provideController('surfaces', () => new Surfaces(), { keep: 'app' });
