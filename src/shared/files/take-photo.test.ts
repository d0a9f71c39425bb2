// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { openTestStack } from '../navigation/open-test-stack';
import { takePhoto } from './take-photo';

it('asks the user for the camera before it opens', async () => {
  const calls: string[] = [];
  let camera = 'denied';
  const bridge = new HostBridge({
    listen() {},
    async call(_, method) {
      // Reads of the permission are left out of the list, so the last assertion is about the
      // prompt and the camera alone, however often the state is looked up.
      if (method !== 'read') calls.push(method);
      if (method === 'request') camera = 'granted';
      // After 'request' the same answer already says granted, so one variable plays the device's
      // permission throughout.
      return method === 'takePhoto' ? '/dcim/one.jpg' : { camera };
    },
  });
  const { screen } = openTestStack('/mall', [override(hostBridgeProvider, () => bridge)]);
  const photo = await takePhoto(screen, { maxWidth: 800, maxHeight: 800, quality: 80 });
  expect(photo?.path).toBe('/dcim/one.jpg');
  expect(calls).toEqual(['request', 'takePhoto']);
});
