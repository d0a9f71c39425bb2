import { channel, method } from '../channel';
import { record, text } from '../shapes';

export interface PackageInfo {
  readonly version: string;
  readonly buildNumber: string;
}

/**
 * `read` answers the version name and the build number of the installed application, both as texts.
 *
 * The service knows the application by its user agent, which no page may choose: the host gives its web view what
 * `composeAppUserAgent` makes of the two.
 */
export const packageInfoChannel = channel('morvane/package_info', {
  read: method<void, PackageInfo>(record({ version: text, buildNumber: text })),
});
