/*
 * Checks that an unhandled rejection is reported only when its reason has come up in a failed
 * preload before.
 */
import { expect, it, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { Container } from '@/core/state/container';
import type { PageStack } from '@/router/page-stack';
import { start } from './missing-code';

it('tells who has opened something that has no code yet, and nobody of other failures', () => {
  // The service calls the global `addEventListener`; bound to this target, its listeners hear what
  // `fail` dispatches.
  const page = new EventTarget();
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  const container = new Container();
  start({ container } as PageStack);
  const fail = (type: string, details: object) => page.dispatchEvent(Object.assign(new Event(type), details));
  const [error, other] = [new Error('no code'), new Error('another')];
  fail('vite:preloadError', { payload: error });
  fail('unhandledrejection', { reason: other });
  expect(container.read(globalErrorProvider)).toEqual([]);
  // The same object as the payload above, which matters because the service compares identity and
  // not the message.
  fail('unhandledrejection', { reason: error });
  expect(container.read(globalErrorProvider)).toHaveLength(1);
  vi.unstubAllGlobals();
});
