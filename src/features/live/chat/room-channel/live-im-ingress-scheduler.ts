import { Log } from '@/core/log/log';
import { scheduleProviderWriteSafe } from '@/core/state/provider-writes';
import { ingressLimits } from '../domain/room-limits';

/** The order in which they take turns. */
const priorities = ['control', 'reliable', 'chat'] as const;
export type LiveImIngressPriority = (typeof priorities)[number];

type Task = () => void;

/**
 * Puts what a room's channel brings into turns between the frames: what changes the room first, other people's texts last.
 * Under load only those are dropped.
 */
export class LiveImIngressScheduler {
  private readonly queues: Record<LiveImIngressPriority, Task[]> = { control: [], reliable: [], chat: [] };
  private isArmed = false;
  private isDisposed = false;
  private turn = 0;
  private served = 0;
  /** Something urgent has come while nothing urgent waited: it needn't wait for its turn. */
  private isUrgent = false;

  add(priority: LiveImIngressPriority, task: Task): void {
    if (this.isDisposed) return;
    const queue = this.queues[priority];
    if (priority === 'control' && queue.length === 0) this.isUrgent = true;
    if (priority === 'chat' && queue.length >= ingressLimits.waitingTexts) queue.shift();
    queue.push(task);
    this.arm();
  }

  get pendingCount(): number {
    return priorities.reduce((sum, priority) => sum + this.queues[priority].length, 0);
  }

  /** Nothing that waits is run. */
  dispose(): void {
    this.isDisposed = true;
    for (const priority of priorities) this.queues[priority].length = 0;
  }

  private arm(): void {
    if (this.isArmed || this.pendingCount === 0) return;
    this.isArmed = true;
    scheduleProviderWriteSafe(this.pass, 'live_ingress_batch');
  }

  private readonly pass = () => {
    const end = performance.now() + ingressLimits.passMs;
    for (let ran = 0; ran < ingressLimits.tasksInPass; ran++) {
      if (ran > 0 && performance.now() >= end) break;
      const task = this.next();
      if (!task) break;
      try {
        task();
      } catch (error) {
        Log.e('[LiveRoomImChat] 处理房间消息失败', error);
      }
    }
    this.isArmed = false;
    this.arm();
  };

  private next(): Task | undefined {
    const { control } = this.queues;
    if (this.isUrgent) {
      this.isUrgent = false;
      if (this.turn !== 0 || this.served >= ingressLimits.turn.control) return control.shift();
    }
    if (this.pendingCount === 0) return undefined;
    for (;;) {
      const priority = priorities[this.turn] as LiveImIngressPriority;
      if (this.queues[priority].length > 0 && this.served < ingressLimits.turn[priority]) {
        this.served++;
        return this.queues[priority].shift();
      }
      this.turn = (this.turn + 1) % priorities.length;
      this.served = 0;
    }
  }
}
