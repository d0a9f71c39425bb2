/*
 * Checks which addresses and file paths the launcher hands to the host and which it refuses, using
 * a host that merely records the calls it gets.
 */
import { expect, test } from 'vitest';
import { HostBridge } from '@/host/host-bridge';
import { ExternalUrlLauncher } from './external-url-launcher';

function device() {
  const calls: unknown[] = [];
  const call = async (_: string, method: string, argument: unknown) => void calls.push([method, argument]);
  return { launcher: new ExternalUrlLauncher(new HostBridge({ call, listen: () => {} })), calls };
}

test('what is to be opened reaches the host without its blanks', async () => {
  const { launcher, calls } = device();
  // `javascript:` inside the query does no harm to the outcome, because only the beginning of the
  // address is compared with the refused schemes.
  await launcher.open(' https://morvane.example/a?b=javascript:x ');
  await launcher.open('tel:10086');
  await launcher.openLocalFile(' invoices/1.pdf ');
  expect(calls).toEqual([
    ['openExternalUrl', { url: 'https://morvane.example/a?b=javascript:x' }],
    ['openExternalUrl', { url: 'tel:10086' }],
    ['openLocalFile', { filePath: 'invoices/1.pdf', mimeType: 'application/pdf' }],
  ]);
});

test.each([
  '  ',
  'javascript:alert(1)',
  'JavaScript:alert(1)',
  '\u0001java\nscript:alert(1)',
  'intent://x#Intent;component=example.morvane/.Settings;end',
  'android-app://example.morvane/x',
  'data:text/html,x',
  'file:///etc/hosts',
  'blob:https://morvane.example/1',
  'content://media/1',
])('%j never reaches it', async (url) => {
  const { launcher, calls } = device();
  await expect(launcher.open(url)).rejects.toThrow(TypeError);
  expect(calls).toEqual([]);
});
