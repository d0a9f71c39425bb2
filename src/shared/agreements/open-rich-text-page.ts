import type { ScreenContext } from '@/router/screen-context';
import { AppRouteFacade } from '../navigation/app-route-facade';

/** Shows the document that the service keeps under this key, above whatever is open, which stays as it is. */
export function openRichTextPage(screen: ScreenContext, configKey: string, title: string): void {
  // A dialog on its way out can still be hit.
  if (screen.isShown) void AppRouteFacade.pushSysRichText(screen, { configKey, title });
}
