/*
 * Runs the crash reporter against a transport that records each call, with one error reported
 * before `init` and one after it.
 */
import { expect, it } from 'vitest';
import { CrashReportingService } from './crash-reporting-service';
import { HostBridge } from './host-bridge';

it.each([
  [true, [['start'], ['captureException', 'early'], ['captureException', 'late']]],
  [false, [['start']]],
])(
  'reports, also what went wrong before it was ready, if anybody takes reports: %s',
  async (isConfigured, calls) => {
    const heard: unknown[] = [];
    const host = new HostBridge({
      async call(_, method, argument) {
        heard.push(argument ? [method, (argument as Error).message] : [method]);
        // Rejects every report, so the awaits below also show that `reportError` swallows a failed
        // call.
        if (method === 'captureException') throw new Error('the line is dead');
        return isConfigured;
      },
      listen() {},
    });
    const service = new CrashReportingService();
    const early = service.reportError('early');
    // Has to come before `await early`, which waits for what `init` resolves.
    await service.init(host);
    await early;
    await service.reportError(new TypeError('late'));
    expect(heard).toEqual(calls);
  },
);
