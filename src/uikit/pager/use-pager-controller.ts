import { createContext, useContext, useState, useSyncExternalStore } from 'react';
import { PagerController } from './pager-controller';

/** The controller that pagers and tab bars inside take when they are given none. */
export const PagerScope = createContext<PagerController | null>(null);

/** A controller of the component's own. */
export function usePagerController(initialIndex = 0): PagerController {
  return useState(() => new PagerController(initialIndex))[0];
}

/** The controller that was given, else that of the scope around. */
export function useNearestPagerController(given: PagerController | undefined): PagerController {
  const scope = useContext(PagerScope);
  const controller = given ?? scope;
  if (!controller) throw new Error('Neither a controller nor a PagerScope for these pages');
  return controller;
}

/** The index of the page that is shown; its change draws the component again. */
export function usePagerIndex(controller: PagerController): number {
  const index = () => controller.index;
  return useSyncExternalStore(controller.listen, index, index);
}
