import { channel, method } from '../channel';
import { nothing } from '../shapes';

/**
 * What leads out of the application.
 *
 * - `openExternalUrl` opens an address in the application that is made for it, as a rule the browser.
 * - `openLocalFile` shows a file (a path of `morvane/files`) in another application.
 * - `installApk` hands a package (a path of `morvane/files`) to the system, which asks the user. It answers at once.
 *
 * All report an error when no application takes it.
 */
export const appUpdateChannel = channel('morvane/app_update', {
  openExternalUrl: method<{ url: string }, void>(nothing),
  installApk: method<{ filePath: string }, void>(nothing),
  openLocalFile: method<{ filePath: string; mimeType: string }, void>(nothing),
});
