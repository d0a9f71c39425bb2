import { Log } from '@/core/log/log';

/** Why a way wasn't gone to its end: somebody has thought better of it, or a step has failed. */
export type BrokenOff = 'stopped' | 'failed';

export interface Step {
  readonly name: string;
  readonly take: () => unknown;
  /** Takes back what has begun, finished or not. */
  readonly undo?: (why: BrokenOff) => unknown;
}

/**
 * Takes one step after another. When one fails, or nobody wants to get there any more, all that has begun is undone, the
 * last first. Answers whether the end was reached; fails as the step failed.
 */
export async function takeSteps(steps: readonly Step[], isWanted: () => boolean): Promise<boolean> {
  const begun: Step[] = [];
  try {
    for (const step of steps) {
      if (!isWanted()) break;
      begun.push(step);
      await step.take();
    }
  } catch (error) {
    const isStopped = !isWanted();
    await undoAll(begun, isStopped ? 'stopped' : 'failed');
    if (isStopped) return false;
    throw error;
  }
  if (isWanted()) return true;
  await undoAll(begun, 'stopped');
  return false;
}

async function undoAll(begun: readonly Step[], why: BrokenOff): Promise<void> {
  for (const { name, undo } of begun.toReversed()) {
    try {
      await undo?.(why);
    } catch (error) {
      Log.w(`[LiveController] "${name}" could not be undone`, error);
    }
  }
}
