import { worldPart } from './world';

/**
 * What was done under which number. An app that never heard the answer asks again with the same number, and hears what
 * came of it the first time; nothing is done twice. A refusal leaves no trace, since nothing was done.
 */
export class DoneRequests {
  private readonly done = new Map<string, unknown>();

  /** The name says whose number it is and what for. What no longer `stands` is good for nobody: then it is done anew. */
  once<T>(name: string, act: () => T, stands: (done: T) => boolean = () => true): T {
    if (!this.done.has(name) || !stands(this.done.get(name) as T)) {
      const done = act();
      this.done.set(name, done);
      if (done instanceof Promise) done.catch(() => this.done.delete(name));
    }
    return this.done.get(name) as T;
  }
}

export const doneRequests = worldPart('doneRequests', () => new DoneRequests());
