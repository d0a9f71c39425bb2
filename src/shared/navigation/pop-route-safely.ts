import type { ScreenContext } from '@/router/screen-context';

/**
 * Goes back without asking the page; where nothing is left to close, goes to `fallback` unless it is shown already.
 * Answers whether anything has changed.
 */
export function popRouteSafely({ navigator }: ScreenContext, fallback?: string): boolean {
  if (navigator.pop()) return true;
  if (fallback === undefined || navigator.location.path === fallback) return false;
  navigator.go(fallback);
  return true;
}
