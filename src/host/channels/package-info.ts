import { channel, method } from '../channel';
import { record, text } from '../shapes';

export interface PackageInfo {
  readonly version: string;
  readonly buildNumber: string;
}

/** `read` answers the version name and the build number of the installed application, both as texts. */
export const packageInfoChannel = channel('morvane/package_info', {
  read: method<void, PackageInfo>(record({ version: text, buildNumber: text })),
});
