import { packageInfoChannel } from '../../channels/package-info';
import { answering } from '../stand-in';

export const standIn = answering(packageInfoChannel, ({ switches }) => ({
  async read() {
    await switches.settled;
    return {
      version: switches.get('package.version', '1.0.0'),
      buildNumber: switches.get('package.build-number', '1'),
    };
  },
}));
