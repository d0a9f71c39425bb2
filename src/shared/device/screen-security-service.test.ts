/*
 * Checks that counted scopes switch the host's protection on and off, that a failed call is made
 * up for, and that capture reports are read in several forms. The simulated host notes each
 * requested setting and lets the test send reports as the host would.
 */
import { expect, test } from 'vitest';
import { type HearHost, HostBridge } from '@/host/host-bridge';
import { HostReportedError } from '@/host/host-errors';
import { ScreenSecurityService } from './screen-security-service';

/** A host whose next calls fail as often as `failures` says. */
function device(failures = 0) {
  const applied: boolean[] = [];
  let hear: HearHost = () => {};
  const bridge = new HostBridge({
    listen(next) {
      hear = next;
    },
    async call(_, __, argument) {
      await new Promise((resolve) => setTimeout(resolve));
      // Noted before the possible failure, so `applied` lists what was attempted, not what
      // succeeded.
      applied.push((argument as { enabled: boolean }).enabled);
      if (failures-- > 0) throw new HostReportedError('busy');
    },
  });
  const say = (argument: unknown) => hear('morvane/app_screen_security', 'onScreenCaptureChanged', argument);
  return { service: new ScreenSecurityService(bridge), applied, say };
}

test('the screen is protected from the first scope to the last', async () => {
  const { service, applied } = device();
  await service.acquireProtectedScope();
  await service.acquireProtectedScope();
  await service.releaseProtectedScope();
  expect(applied).toEqual([true]);
  await service.releaseProtectedScope();
  // One release more than was acquired: it calls nothing and doesn't push the count below zero.
  await service.releaseProtectedScope();
  expect(applied).toEqual([true, false]);
});

test('however quickly scopes come and go, the host ends where the last one leaves it', async () => {
  const { service, applied } = device();
  await Promise.all([
    service.acquireProtectedScope(),
    service.releaseProtectedScope(),
    service.acquireProtectedScope(),
  ]);
  // The count goes 1, 0, 1 before the host has answered at all. Each queued step reads the count
  // when it runs, so the last one can't leave protection off.
  expect(applied.at(-1)).toBe(true);
});

test('what the host has failed to do is asked for again', async () => {
  const { service, applied } = device(1);
  await service.acquireProtectedScope();
  await service.acquireProtectedScope();
  // The failed call confirmed nothing, so the second scope asks again although the count merely
  // rises from 1 to 2.
  expect(applied).toEqual([true, true]);
});

test('recordings of the screen are told in whatever form they come', () => {
  const { service, say } = device();
  const told: boolean[] = [];
  // Nobody is listening yet, so this report is dropped and not kept for the handler set next.
  say({ captured: true });
  service.setScreenCaptureChangedHandler((isCaptured) => told.push(isCaptured));
  for (const captured of [true, ' TRUE ', 1, '1', false, '0', 0, null]) say({ captured });
  say('captured');
  service.setScreenCaptureChangedHandler(null);
  say({ captured: true });
  // Four values read as true and four as false; the ninth entry comes from the bare string, which
  // isn't an object and counts as false.
  expect(told).toEqual([true, true, true, true, false, false, false, false, false]);
});
