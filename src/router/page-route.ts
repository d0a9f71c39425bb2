import type { ComponentType, ReactNode } from 'react';
import type { Container } from '../core/state/container';
import type { ParsedLocation } from './location';
import type { TypedRoute } from './typed-route';

/** The tabs of the main shell. */
export type Tab = 0 | 1 | 2 | 3;

export interface PageProps<P, Extra = undefined> {
  readonly params: P;
  /** What the caller passed beside the location; absent when the page was opened by a link. */
  readonly extra: Extra | undefined;
  readonly location: ParsedLocation;
}

export interface PageRouteOptions {
  /** The page is a tab of the main shell, which takes it there instead of stacking it. */
  readonly tab?: Tab;
  /** `go` puts no main shell beneath: there is nothing to go back to. */
  readonly alone?: boolean;
  /** Only one page of this name lives in the stack; opening another takes the older one away. */
  readonly onlyOne?: string;
  /** A link can't bring what the page needs beside its location, so it leads to the error page. */
  readonly needsExtra?: boolean;
  /**
   * How the page comes and goes. It slides unless told otherwise; `still` leaves it to the page, which follows
   * `useProgress` and may let what lies beneath be seen.
   */
  readonly motion?: 'slide' | 'fade' | 'still';
  /** Nothing is painted behind the page, so that a playing picture beneath it can be seen. */
  readonly ground?: 'clear';
  /**
   * Stands around the page from the first frame on and for as long as the page is open. The page itself comes two frames
   * later or more, and until then this is what there is to see. Its code comes with the routes: keep it small.
   */
  readonly frame?: PageFrame;
  /** Another location to open in its place. */
  readonly redirect?: (at: {
    location: ParsedLocation;
    container: Container;
    extra: unknown;
  }) => string | null;
}

// biome-ignore lint/suspicious/noExplicitAny: the stack holds pages of all parameters side by side.
export type PageComponent = ComponentType<PageProps<any, any>>;

// biome-ignore lint/suspicious/noExplicitAny: as above.
export type PageFrame = ComponentType<PageProps<any, any> & { readonly children: ReactNode }>;

/** A destination with the page that is shown there. */
export interface PageRoute extends PageRouteOptions {
  readonly route: TypedRoute<unknown, unknown, unknown>;
  readonly load: () => Promise<PageComponent>;
}

/** The page's code arrives when the page first opens. */
export function pageRoute<P, Extra, Result>(
  route: TypedRoute<P, Extra, Result>,
  load: () => Promise<ComponentType<PageProps<P, Extra>>>,
  options: PageRouteOptions = {},
): PageRoute {
  return { route: route as PageRoute['route'], load, ...options };
}
