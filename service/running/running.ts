import { type Cancel, clock } from '@/core/async/clock';
import type { Service } from '../service';

/**
 * Something that happens by itself. A file in this folder that exports a value of this type is found by itself: it begins
 * with the service and afresh after each reset. What it answers ends it.
 */
export interface Running {
  begin(service: Service): Cancel;
}

/** Runs again and again, for the first time after `ms` milliseconds. */
export function every(ms: number, run: () => void): Cancel {
  let cancel: Cancel;
  const wait = () => {
    cancel = clock.after(ms, () => {
      wait();
      run();
    });
  };
  wait();
  return () => cancel();
}
