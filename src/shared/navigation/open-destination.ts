import type { ScreenContext } from '@/router/screen-context';
import type { Destination } from '@/router/typed-route';
import { youthEducationHome } from './youth-mode-lock';
import { youthModeEnabledProvider } from './youth-mode-state';

/** What a page is opened with is waited for no longer: a tap that does nothing is taken for a missed one. */
export const PATIENCE_MS = 600;

/** While youth mode is on, every way leads to its player. Answers whether that happened. */
export function redirectToYouthEducationIfNeeded({ container, navigator }: ScreenContext): boolean {
  if (!container.read(youthModeEnabledProvider)) return false;
  navigator.go(youthEducationHome);
  return true;
}

/** Puts a page on top. Ends with what it is closed with, or with nothing when youth mode is in the way. */
export async function openDestination<R>(
  screen: ScreenContext,
  destination: Destination<R>,
): Promise<R | undefined> {
  return redirectToYouthEducationIfNeeded(screen) ? undefined : screen.push(destination);
}
