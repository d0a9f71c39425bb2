import { channel, method } from '../channel';
import { nothing, truth } from '../shapes';

export interface CrashReport {
  readonly name: string;
  readonly message: string;
  /** Empty when there is none. */
  readonly stack: string;
}

/**
 * - `start` makes crash reporting ready and answers whether this build has an address to report to.
 * - `captureException` sends a report, now or with the next start, and answers when it is kept.
 */
export const crashReportingChannel = channel('morvane/crash_reporting', {
  start: method<void, boolean>(truth),
  captureException: method<CrashReport, void>(nothing),
});
