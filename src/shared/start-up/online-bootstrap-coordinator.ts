/**
 * Work of the start that needs the network and the user's consent. Each task has a name. What can't run yet is kept
 * until somebody says that things may have changed: consent is given, the connection is back, the app is in front
 * again.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { provide } from '@/core/state/provider';
import { type OnlineBootstrapGate, onlineBootstrapGateProvider } from './online-bootstrap-gate';

/** The names of tasks that others have to know. */
export const APP_UPDATE_AUTO_CHECK = 'app-update-auto-check';

/** In the order in which tasks that have waited run. */
const priorities = ['onlineCritical', 'postFirstFrameWarmup', 'featureLazy'] as const;
export type OnlineBootstrapTaskPriority = (typeof priorities)[number];

/** `deferred`: the task waits and will run by itself. A task that has failed does not. */
export type OnlineBootstrapTaskResult =
  { readonly status: 'success' | 'deferred' } | { readonly status: 'failure'; readonly error: unknown };

interface Task {
  readonly name: string;
  readonly priority: OnlineBootstrapTaskPriority;
  readonly action: () => Promise<unknown>;
}

export class OnlineBootstrapCoordinator {
  private readonly running = new SingleFlight();
  private readonly deferred = new Map<string, Task>();

  constructor(private readonly gate: OnlineBootstrapGate) {}

  /** Never fails. Whoever names a task that runs already joins it, and the running action counts. */
  runTask(
    name: string,
    priority: OnlineBootstrapTaskPriority,
    action: Task['action'],
  ): Promise<OnlineBootstrapTaskResult> {
    return this.running.run(name, () => this.passGate({ name, priority, action }));
  }

  /** Runs what has waited, one after another, each through the gate again. */
  async retryDeferredTasks(): Promise<readonly OnlineBootstrapTaskResult[]> {
    const tasks = [...this.deferred.values()].sort(
      (a, b) => priorities.indexOf(a.priority) - priorities.indexOf(b.priority),
    );
    this.deferred.clear();
    const results: OnlineBootstrapTaskResult[] = [];
    for (const { name, priority, action } of tasks) results.push(await this.runTask(name, priority, action));
    return results;
  }

  /** Drops the automatic update check, which must not ask anything while the splash is shown. */
  cancelDeferredTask(): void {
    this.deferred.delete(APP_UPDATE_AUTO_CHECK);
  }

  private async passGate(task: Task): Promise<OnlineBootstrapTaskResult> {
    if ((await this.gate.evaluate()) !== 'ready') {
      this.deferred.set(task.name, task);
      return { status: 'deferred' };
    }
    this.deferred.delete(task.name);
    try {
      await task.action();
      return { status: 'success' };
    } catch (error) {
      return { status: 'failure', error };
    }
  }
}

export const onlineBootstrapCoordinatorProvider = provide(
  'onlineBootstrapCoordinatorProvider',
  (ref) => new OnlineBootstrapCoordinator(ref.handle(onlineBootstrapGateProvider)),
  { keep: 'app' },
);
