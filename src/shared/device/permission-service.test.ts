/*
 * Runs the permission service against a simulated user whose answers change what the host reports
 * afterwards. It checks the outcome as well as which permissions the user was asked for, since
 * those already granted must not be asked for again.
 */
import { expect, test } from 'vitest';
import type { PermissionStatus } from '@/host/channels/permissions';
import { HostBridge } from '@/host/host-bridge';
import { PermissionService } from './permission-service';

/** A user who answers each request as `decide` says, and what the user has been asked. */
function device(now: Record<string, PermissionStatus>, decide: PermissionStatus | Error) {
  const asked: string[] = [];
  const bridge = new HostBridge({
    listen: () => {},
    async call(_, method, argument) {
      const { permissions } = argument as { permissions: string[] };
      if (method === 'request') {
        asked.push(permissions.join('+'));
        // The answer comes in a later turn of the event loop, leaving time for a second request to
        // overtake this one if nothing held it back.
        await new Promise((resolve) => setTimeout(resolve));
        if (decide instanceof Error) throw decide;
        // Writes into the table that `read` answers from, so the service's second look sees the
        // decision.
        for (const permission of permissions) now[permission] = decide;
      }
      return Object.fromEntries(permissions.map((permission) => [permission, now[permission] ?? 'denied']));
    },
  });
  return { service: new PermissionService(bridge), asked };
}

// The columns are what is granted beforehand, the user's answer, the result, and the dialogs
// shown. Two missing permissions share one dialog.
test.each<[Record<string, PermissionStatus>, PermissionStatus | Error, boolean, string[]]>([
  [{ camera: 'granted', microphone: 'granted' }, 'denied', true, []],
  [{ camera: 'granted' }, 'granted', true, ['microphone']],
  [{ camera: 'granted' }, 'permanentlyDenied', false, ['microphone']],
  [{}, 'granted', true, ['camera+microphone']],
  [{}, new Error('no dialog'), false, ['camera+microphone']],
])('with %j a user who answers %s makes it %s', async (now, decide, outcome, expected) => {
  const { service, asked } = device(now, decide);
  expect(await service.requestCapturePermissions()).toBe(outcome);
  expect(asked).toEqual(expected);
});

test('one request waits for the other and knows what came of it', async () => {
  const { service, asked } = device({}, 'granted');
  const answers = [
    service.requestCamera(),
    service.requestCapturePermissions(),
    service.requestInstallPackages(),
  ];
  expect(await Promise.all(answers)).toEqual([true, true, true]);
  // The second request asks for the microphone alone because it reads the statuses after the
  // camera was granted. Run side by side, it would have asked for `camera+microphone`.
  expect(asked).toEqual(['camera', 'microphone', 'installPackages']);
});
