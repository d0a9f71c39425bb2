/** What a write costs with few and with many watched providers, and through the queue of safe writes. */
import { Container } from '../src/core/state/container.ts';
import { Controller, provideControllerFamily } from '../src/core/state/provider.ts';
import { runProviderWriteWhenSafe, scheduleProviderWriteSafe } from '../src/core/state/provider-writes.ts';

class Counter extends Controller<number> {
  protected override build() {
    return 0;
  }
  add() {
    // Each write gives a number that differs from the one before, so no write repeats the current
    // value.
    this.update((n) => n + 1);
  }
}

const WRITES = 1_000_000;

for (const watched of [10, 10_000]) {
  const counter = provideControllerFamily('counter', (_: number) => new Counter());
  const container = new Container();
  let told = 0;
  // Every id has its own listener, yet the loops below write only to id 0. The others are there to
  // show whether mere bystanders make a write dearer.
  for (let id = 0; id < watched; id++) container.listen(counter(id), () => told++);
  const first = container.handle(counter(0));
  // Unmeasured writes first, so that the engine has optimised this path before the clock starts.
  // They count in `told` as well.
  for (let i = 0; i < 100_000; i++) first.add();
  const times: number[] = [];
  for (let run = 0; run < 5; run++) {
    const start = performance.now();
    for (let i = 0; i < WRITES; i++) first.add();
    times.push(performance.now() - start);
  }
  // Of five sorted times, index 2 is the median, which one disturbed run can't shift. 250 ms for a
  // million writes prints as 0.250 µs.
  const median = times.sort((a, b) => a - b)[2] as number;
  console.log(
    `${String(watched).padStart(6)} watched: ${((median / WRITES) * 1000).toFixed(3)} µs a write (${told} told)`,
  );
}

const QUEUED = 20_000;

const times: number[] = [];
for (let run = 0; run < 5; run++) {
  // Processor time of the whole process in microseconds, so idle waiting between queued writes
  // doesn't count.
  const start = process.cpuUsage();
  for (let i = 0; i < QUEUED; i++) scheduleProviderWriteSafe(() => {}, 'empty');
  await runProviderWriteWhenSafe(() => {}, 'last');
  const { user, system } = process.cpuUsage(start);
  times.push((user + system) / QUEUED);
}
console.log(
  `queue of safe writes: ${(times.sort((a, b) => a - b)[2] as number).toFixed(1)} µs an empty write`,
);
