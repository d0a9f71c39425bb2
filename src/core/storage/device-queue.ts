import { SerialQueue } from '../async/serial-queue';
import { nameOnDevice } from './device-id';

/**
 * Runs tasks one after another in the order in which they were added, over all pages that are the same device: for
 * changes of what is stored, which two tabs of a browser would else do past each other. A task that fails stops nobody
 * but its caller.
 */
export class DeviceQueue {
  /** Where pages can't wait for each other, each waits for itself. */
  private readonly own = new SerialQueue();

  constructor(private readonly name: string) {}

  add<T>(task: () => Promise<T>): Promise<T> {
    const locks = globalThis.navigator?.locks;
    return locks ? locks.request(nameOnDevice(this.name), task) : this.own.add(task);
  }
}
