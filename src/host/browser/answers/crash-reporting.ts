import { crashReportingChannel } from '../../channels/crash-reporting';
import { answering } from '../stand-in';

/** No environment has an address for reports. */
export const standIn = answering(crashReportingChannel, () => ({
  start: () => false,
  captureException: () => {},
}));
