import { FakeClock } from '@/core/async/fake-clock';
import { type RunningService, startService } from './start-service';

/**
 * The service for tests in which time passes only as they let it: nobody leaves a room, and no room is told of it, because
 * the machine is slow.
 */
export async function startStillService(): Promise<{ clock: FakeClock; service: RunningService }> {
  const clock = FakeClock.install();
  const service = await startService({ port: 0, app: null });
  const stop = async () => {
    await service.stop();
    clock.restore();
  };
  return { clock, service: { ...service, stop } };
}
