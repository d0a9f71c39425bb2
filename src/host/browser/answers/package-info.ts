/*
 * Gives the workbench's version and build number; with no version set, build 5 makes 1.4.0.
 */
import { packageInfoChannel } from '../../channels/package-info';
import { answering } from '../stand-in';

export const standIn = answering(packageInfoChannel, ({ switches }) => ({
  async read() {
    await switches.settled;
    const buildNumber = switches.get('package.build-number', '1');
    return { version: switches.get('package.version', `1.${Number(buildNumber) - 1}.0`), buildNumber };
  },
}));
