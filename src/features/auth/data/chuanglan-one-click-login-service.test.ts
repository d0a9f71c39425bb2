/*
 * Checks, with a fake bridge and a test clock, that a hanging start fails in time and doesn't
 * block the next one.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import type { HostBridge } from '@/host/host-bridge';
import { ChuanglanOneClickLoginService } from './chuanglan-one-click-login-service';

const clock = testClock();

it('gives up an SDK that never answers, and asks it anew the next time', async () => {
  const invoke = vi.fn((): Promise<unknown> => new Promise(() => {}));
  const service = new ChuanglanOneClickLoginService({ invoke } as unknown as HostBridge, 'app');
  const failed = expect(service.prefetch()).rejects.toMatchObject({ reason: 'unavailable' });
  await clock.pass(30_000);
  await failed;
  // This one reply serves every bridge call: code 1000 passes the init and the number query alike.
  invoke.mockResolvedValue({ code: 1000, number: '138****8000' });
  expect(await service.prefetch()).toMatchObject({ maskedNumber: '138****8000' });
});
