import { clock } from './clock';

export class TimeOutError extends Error {
  override readonly name = 'TimeOutError';
  constructor(readonly ms: number) {
    super(`No answer within ${ms} ms`);
  }
}

/**
 * Stops waiting after `ms` milliseconds; the work itself goes on to its end, and a failure of it that comes too
 * late is nobody's unhandled rejection.
 */
export function withTimeOut<T>(work: Promise<T>, ms: number): Promise<T> {
  return new Promise<T>((resolve, reject) => {
    const cancel = clock.after(ms, () => reject(new TimeOutError(ms)));
    work.then(
      (value) => {
        cancel();
        resolve(value);
      },
      (error) => {
        cancel();
        reject(error);
      },
    );
  });
}
