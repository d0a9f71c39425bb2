/*
 * Pins down what a container promises: who is told of a change, when a value is released, what
 * goes with an account or a visit, and how waiting for a value ends. Each test makes a container
 * of its own and drives it through handles, listeners and reads. Time is a fake clock, installed
 * before each test and restored after it. `clock.pass(0)` lets releases and answers that are
 * already due happen before the next check.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { FakeClock } from '../async/fake-clock';
import { sleep } from '../async/sleep';
import { AsyncValue } from './async-value';
import { Container, override, ProviderBuildModifyError } from './container';
import {
  AsyncController,
  Controller,
  type Provider,
  provide,
  provideAsync,
  provideAsyncFamily,
  provideController,
  provideFamily,
  type Ref,
} from './provider';

class Counter extends Controller<number> {
  protected override build() {
    return 0;
  }
  add(by = 1) {
    this.update((n) => n + by);
  }
}

/**
 * Stands for who is signed in: it starts with anna, and null is a guest. Containers below are
 * given it as their `account`.
 */
class User extends Controller<string | null> {
  protected override build(): string | null {
    return 'anna';
  }
  become(id: string | null) {
    this.state = id;
  }
}

/**
 * One test puts another clock in here for a while. It has to put the first one back, since
 * `afterEach` restores whatever stands here.
 */
let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => clock.restore());

describe('who is woken', () => {
  it('tells listeners (next, previous), a selection only when it changed, and nobody for the same value', () => {
    const counter = provideController('counter', () => new Counter());
    const container = new Container();
    const all = vi.fn();
    const tens = vi.fn();
    const first = vi.fn();
    container.listen(counter, all);
    container.listen(counter, (n) => Math.floor(n / 10), tens);
    container.listen(counter, first, { immediate: true });
    expect(first).toHaveBeenCalledWith(0, undefined);
    container.handle(counter).add(3);
    // Writes 3 over 3, which must wake nobody.
    container.handle(counter).add(0);
    container.handle(counter).add(9);
    expect(all.mock.calls).toEqual([
      [3, 0],
      [12, 3],
    ]);
    // The counter goes 0, 3, 3, 12, so the tens go 0, 0, 0, 1. The selection is told once, with
    // its own values and not the counter's.
    expect(tens.mock.calls).toEqual([[1, 0]]);
  });

  it('rebuilds a diamond once and never shows it half new', () => {
    const source = provideController('source', () => new Counter());
    const left = provide('left', (ref) => ref.watch(source) * 2);
    const right = provide('right', (ref) => ref.watch(source) * 3);
    const builds: string[] = [];
    const joined = provide('joined', (ref) => {
      // Records each build, so that a mixed text such as `2/0`, with one side new and the other
      // old, would show up.
      const text = `${ref.watch(left)}/${ref.watch(right)}`;
      builds.push(text);
      return text;
    });
    const container = new Container();
    const told = vi.fn();
    container.listen(joined, told);
    container.handle(source).add(1);
    // Both writes count as one change: the source goes from 1 to 3, and `4/6` for the 2 in between
    // is never built.
    container.batch(() => {
      container.handle(source).add(1);
      container.handle(source).add(1);
    });
    expect(builds).toEqual(['0/0', '2/3', '6/9']);
    expect(told.mock.calls.map(([next]) => next)).toEqual(['2/3', '6/9']);
  });

  it('holding the object never rebuilds for a new value, but for a new object', () => {
    const counter = provideController('counter', () => new Counter());
    // Takes the controller by `handle` and not by `watch`, so the service depends on which object
    // it is and not on its number.
    const build = vi.fn((ref) => ({ counter: ref.handle(counter) as Counter }));
    const service = provide('service', build, { keep: 'app' });
    const container = new Container();
    const before = container.read(service);
    const told = vi.fn();
    container.listenHandle(counter, told);
    container.handle(counter).add();
    expect(container.read(service)).toBe(before);
    expect(told).not.toHaveBeenCalled();
    // Replaces the controller itself. A service that kept the old one would go on writing to an
    // object nobody reads.
    container.invalidate(counter);
    expect(told.mock.calls[0]?.[0]).toBe(container.handle(counter));
    expect(container.read(service)).not.toBe(before);
    expect(container.read(service).counter).toBe(container.handle(counter));
    // Once at the first read and once after the invalidation; the `add` in between cost no build.
    expect(build).toHaveBeenCalledTimes(2);
  });

  it('tells the newest value past a listener that subscribes again, one that writes, and one that throws', () => {
    const counter = provideController('counter', () => new Counter());
    const errors: unknown[] = [];
    const container = new Container({ onError: (error) => errors.push(error) });
    const heard: number[] = [];
    let stop = () => {};
    // Takes its own listener away and adds a new one while listeners are being told. If the new
    // one were told of the same value, this would go round without end.
    const subscribe = () => {
      stop();
      stop = container.listen(counter, (n) => {
        heard.push(n);
        subscribe();
      });
    };
    subscribe();
    container.listen(counter, () => {
      throw new Error('broken listener');
    });
    // Writes while the others are still being told: 1 becomes 2, and 2 becomes 3, where it stops.
    container.listen(counter, (n) => {
      if (n < 3) container.handle(counter).add();
    });
    const last = vi.fn();
    container.listen(counter, last);
    container.handle(counter).add();
    // The 2 is overtaken before it gets here. A listener may miss a value in between, but not the
    // newest.
    expect(heard).toEqual([1, 3]);
    // The previous value is left open, since it depends on which values this listener was told
    // before.
    expect(last).toHaveBeenLastCalledWith(3, expect.anything());
    expect(errors.length).toBeGreaterThan(0);
  });

  it('brings back what failed with its dependency, or with what it takes of it', () => {
    const counter = provideController('counter', () => new Counter());
    const positive = provide('positive', (ref) => {
      if (ref.watch(counter) < 0) throw new Error('negative');
      return true;
    });
    const failing = provide('failing', (ref) => ref.watch(positive));
    // The failure comes from the selection and not from the counter: `repeat` throws a RangeError
    // for -1.
    const picky = provide('picky', (ref) => ref.watch(counter, (n) => 'ab'.repeat(n).length));
    const container = new Container({ onError: () => {} });
    const told = vi.fn();
    for (const provider of [failing, picky, counter]) container.listen(provider, told);
    container.handle(counter).add(-1);
    // Only the counter's listener is called. The two that failed have no value to tell.
    expect(told.mock.calls).toEqual([[-1, 0]]);
    expect(() => container.read(failing)).toThrow('negative');
    expect(() => container.read(picky)).toThrow(RangeError);
    container.handle(counter).add(2);
    // The counter is now 1, so `positive` holds again and `ab` once is 2 long. Neither failure may
    // stick.
    expect([container.read(failing), container.read(picky)]).toEqual([true, 2]);
  });

  it('refuses a write while a provider is being built, with an error class of its own', () => {
    const counter = provideController('counter', () => new Counter());
    const meddling = provide('meddling', (ref) => ref.handle(counter).add());
    expect(() => new Container().read(meddling)).toThrow(ProviderBuildModifyError);
  });
});

it('names a circle instead of showing nothing', () => {
  // `hen` is declared further down, which works because the function runs only at the read.
  const egg: Provider<string> = provide('egg', (ref) => `egg of ${ref.watch(hen)}`);
  const hen: Provider<string> = provide('hen', (ref) => `hen of ${ref.watch(egg)}`);
  expect(() => new Container().read(egg)).toThrow('egg depends on itself');
});

describe('how long things live', () => {
  it('releases a task after the last watcher, not at count zero; the kept never; the graced later', async () => {
    const ended: string[] = [];
    const make = (name: string, options = {}) =>
      provide(
        name,
        (ref) => {
          ref.onDispose(() => ended.push(name));
          return name;
        },
        options,
      );
    const page = make('page');
    const graced = make('graced', { grace: 1000 });
    const kept = make('kept', { keep: 'app' });
    const container = new Container();
    // Watches all three, so that each has a last watcher to lose.
    const stops = [page, graced, kept].map((provider) => container.listen(provider, () => {}));
    for (const stop of stops) stop();
    // The page had no watcher for a moment and has one again before the release is due, so it must
    // survive.
    const again = container.listen(page, () => {});
    await clock.pass(0);
    expect(ended).toEqual([]);
    again();
    // The last watcher has gone, but the release waits for a task of its own.
    expect(container.exists(page)).toBe(true);
    await clock.pass(0);
    expect(ended).toEqual(['page']);
    await clock.pass(1000);
    // The grace of 1000 ms has run out only now; no time had passed before.
    expect(ended).toEqual(['page', 'graced']);
    expect(container.exists(kept)).toBe(true);
  });

  it('releases at once what was to be released when the clock is set back', async () => {
    const ended = vi.fn();
    const container = new Container();
    const page = provide('page', (ref) => void ref.onDispose(ended));
    // Listens and stops at once, which leaves a release waiting on the clock of that moment.
    container.listen(page, () => {})();
    const before = clock;
    // The new clock stands an hour earlier. A release that trusted the time of day would take
    // itself to be an hour too soon.
    clock = FakeClock.install(before.now() - 3_600_000);
    await before.pass(0);
    expect(ended).toHaveBeenCalledOnce();
    // Nor may the release have been put off to the new clock.
    expect(clock.waiting).toBe(0);
    // The later clock is restored here and the earlier one by `afterEach`, in the reverse order of
    // their installing.
    clock.restore();
    clock = before;
  });

  it('runs every clean-up, though one of them breaks', () => {
    const ended = vi.fn();
    const page = provide('page', (ref) => {
      ref.onDispose(ended);
      ref.onDispose(() => {
        throw new Error('broken clean-up');
      });
    });
    const container = new Container({ onError: () => {} });
    // The read builds the page. Without it there would be no clean-ups to run.
    container.read(page);
    container.dispose();
    expect(ended).toHaveBeenCalled();
  });

  it('has nothing left of a thousand pages that came and went', async () => {
    const service = provide('service', () => ({}), { keep: 'app' });
    const item = provideFamily('item', (ref, id: number) => ({ id, service: ref.handle(service) }));
    // Neighbouring pages share an item, so an item has to outlive one page and still go after the
    // other.
    const page = provideFamily(
      'page',
      (ref, id: number) => ref.watch(item(id)).id + ref.watch(item(id + 1)).id,
    );
    const container = new Container();
    for (let id = 0; id < 1000; id++) {
      const stop = container.listen(page(id), () => {});
      // Two ways of reading without watching. What they make has no watcher whose going could set
      // off the release.
      container.read(item(id + 5000));
      container.readWhileRendering(item(id + 9000));
      stop();
    }
    await clock.pass(10_000);
    // The one that remains is the service, kept for the app. Items that held it by `handle` must
    // have gone all the same.
    expect(container.size).toBe(1);
    expect(clock.waiting).toBe(0);
  });

  it('keys families by value, or by identity when asked; looks without creating', () => {
    const byValue = provideFamily('v', (_, at: { room: string; tab: number }) => ({ at }));
    const byIdentity = provideFamily('i', (_, at: object) => ({ at }), { key: (at) => at });
    const container = new Container();
    expect(container.exists(byValue({ room: '1', tab: 2 }))).toBe(false);
    expect(container.peek(byValue({ room: '1', tab: 2 }))).toBeUndefined();
    // Neither `exists` nor `peek` may leave an entry behind for what they didn't find.
    expect(container.size).toBe(0);
    const room = container.read(byValue({ room: '1', tab: 2 }));
    // The same fields in another order are the same key.
    expect(container.read(byValue({ tab: 2, room: '1' }))).toBe(room);
    expect(container.read(byValue({ tab: 3, room: '1' }))).not.toBe(room);
    const object = {};
    expect(container.read(byIdentity(object))).toBe(container.read(byIdentity(object)));
    // Two empty objects would be equal by value, but here each is a key of its own.
    expect(container.read(byIdentity({}))).not.toBe(container.read(byIdentity({})));
  });

  it.each([{ keep: 'account' } as const, { of: 'account' } as const])(
    'drops what belongs to the account (%j) before anybody hears of the next one, and its late answers',
    async (options) => {
      const user = provideController('user', () => new User(), { keep: 'app' });
      // Gathers the resolver of each load, so that the test decides when each answer comes: the
      // first is for anna, the second for ben, the third for cora.
      const answers: ((name: string) => void)[] = [];
      const orders = provideAsync(
        'orders',
        () => new Promise<string>((resolve) => answers.push(resolve)),
        options,
      );
      const container = new Container({ account: user });
      const seen: unknown[] = [];
      // Reads the orders at the very moment the change of user is told, when data of the last
      // account would be easiest to catch.
      container.listen(user, () => seen.push(container.read(orders).data));
      container.listen(orders, () => {});
      answers[0]?.('orders of anna');
      await clock.pass(0);
      container.handle(user).become('ben');
      expect(seen).toEqual([undefined]);
      // Ben's load is still open here, so the answer to it below comes too late and must not be
      // shown to cora.
      container.handle(user).become('cora');
      answers[1]?.('orders of ben');
      answers[2]?.('orders of cora');
      await clock.pass(0);
      expect(container.read(orders)).toEqual(AsyncValue.data('orders of cora'));
    },
  );
});

it('builds anew what watches who is signed in: with nothing of who has left, and with what a guest has seen', async () => {
  const user = provideController('user', () => new User(), { keep: 'app' });
  const post = provideAsync('post', async (ref) => `as ${ref.watch(user)} sees it`);
  const container = new Container({ account: user });
  container.listen(post, () => {});
  const seen: unknown[] = [];
  for (const next of ['ben', null, 'anna']) {
    // Lets the post load for the present user, so that there is old data to drop or to keep.
    await clock.pass(0);
    container.handle(user).become(next);
    seen.push(container.read(post).data);
  }
  // Leaving as anna or as ben drops the data at once. What the guest saw may stay on while anna's
  // own is loading.
  expect(seen).toEqual([undefined, undefined, 'as null sees it']);
});

it('answers nobody who waits for what is a user’s own with the next one’s, and a guest who signs in with theirs', async () => {
  const user = provideController('user', () => new User(), { keep: 'app' });
  const name = async (ref: Ref) => {
    // Read before the wait and without watching, so the answer names whoever was signed in when
    // the load began.
    const own = ref.container.read(user);
    await sleep(100);
    return own;
  };
  const container = new Container({ account: user });
  const all = [
    provideAsync('kept', name, { keep: 'account' }),
    provideAsync('shown', name, { of: 'account' }),
    provideAsync('followed', (ref) => {
      ref.watch(user);
      return name(ref);
    }),
  ];
  // A rejection is turned into its `kind`, so that answers and failures can be compared in one
  // list.
  const ask = () => Promise.all(all.map((provider) => container.future(provider).catch(({ kind }) => kind)));
  const asAnna = ask();
  container.handle(user).become(null);
  const asGuest = ask();
  container.handle(user).become('ben');
  // Longer than the 100 ms of a load, so that the last one begun has ended too.
  await clock.pass(200);
  // Anna's questions end as cancelled, since she left. The guest's are carried over to the sign-in
  // and answered for ben.
  expect([await asAnna, await asGuest]).toEqual([Array(3).fill('cancelled'), Array(3).fill('ben')]);
});

it('shows nothing of the last account, whoever asks and in whatever way', () => {
  const user = provideController('user', () => new User(), { keep: 'app' });
  const counter = provideController('counter', () => new Counter(), { keep: 'app' });
  // Reads the user without watching, so it is only the `keep` that makes it change with the
  // account.
  const orders = provide('orders', (ref) => `orders of ${ref.container.read(user)}`, { keep: 'account' });
  // Outlives the account but holds something that doesn't, so it must be built anew as well.
  const service = provide('service', (ref) => ({ orders: ref.handle(orders) }), { keep: 'app' });
  const container = new Container({ account: user });
  container.read(service);
  container.handle(user).become('ben');
  expect([container.peek(orders), container.read(service).orders]).toEqual(Array(2).fill('orders of ben'));
  // Changes the account while a change of something else is being told; the read straight after
  // must already be cora's.
  container.listen(counter, () => {
    container.handle(user).become('cora');
    expect(container.read(orders)).toBe('orders of cora');
  });
  container.handle(counter).add();
  // The second check sits in a listener. Were that not called, the test would pass without it but
  // for this count.
  expect.assertions(2);
});

describe('what is kept for a visit', () => {
  /** The visit that runs, ended with its account. */
  class Visit extends Controller<string | null> {
    protected override build(): string | null {
      return null;
    }
    become(id: string | null) {
      this.state = id;
    }
  }
  // Each of the three lives within the one before: the app keeps the user, the account the visit,
  // and the visit the room.
  const user = provideController('user', () => new User(), { keep: 'app' });
  const visit = provideController('visit', () => new Visit(), { keep: 'account' });
  const room = provideController('room', () => new Counter(), { keep: 'visit' });
  const open = () => {
    const container = new Container({ account: user, visit });
    return { container, enter: (id: string | null) => container.handle(visit).become(id) };
  };

  it('stands as it was written while nobody watched, until the next visit', async () => {
    const { container, enter } = open();
    enter('1');
    const page = container.listen(room, () => {});
    page();
    await clock.pass(60_000);
    // Nobody has watched the room for a minute, yet the write must land in the same one that is
    // read a minute later.
    container.handle(room).add(5);
    await clock.pass(60_000);
    expect(container.read(room)).toBe(5);
    const old = container.handle(room);
    enter('2');
    // Writes through the handle of the ended visit. Neither the new room nor the old one's last
    // state may change.
    old.add(7);
    expect([container.read(room), old.state]).toEqual([0, 5]);
  });

  it('ends last made first and before anybody hears of the next one, watched or not', () => {
    const { container, enter } = open();
    const ended: string[] = [];
    const part = (name: string, needs: readonly Provider<unknown>[] = []) =>
      provide(
        name,
        (ref) => {
          for (const need of needs) ref.handle(need);
          // Notes which visit stands at the clean-up. It is the new one already, though its
          // listeners haven't been told yet.
          ref.onDispose(() => ended.push(`${name} ${container.read(visit)}`));
          return {};
        },
        { keep: 'visit' },
      );
    const first = part('first');
    const second = part('second');
    const third = part('third', [first, second]);
    enter('1');
    // Makes `second` ahead of the others, so the order in which they were made differs from the
    // order of their names.
    container.read(second);
    container.listen(third, () => ended.push('told of third'));
    container.listen(visit, (id) => ended.push(`told of ${id}`));
    enter('2');
    // `third` made `first` on its way and was itself finished last. The order was second, first,
    // third, and they end the other way round.
    expect(ended).toEqual(['third 2', 'first 2', 'second 2', 'told of 2', 'told of third']);
  });

  it('ends with the account', () => {
    const { container, enter } = open();
    enter('1');
    container.handle(room).add(5);
    const heard = vi.fn();
    container.listen(room, heard);
    container.handle(user).become('ben');
    expect(container.read(visit)).toBe(null);
    // User, visit and room all change, but the room's listener hears of it once, from 5 to 0.
    expect(heard.mock.calls).toEqual([[0, 5]]);
  });

  it('has nothing left of 200 visits', async () => {
    const { container, enter } = open();
    const seat = provideFamily('seat', (ref, id: number) => ({ id, room: ref.handle(room) }), {
      keep: 'visit',
    });
    // Kept by nothing but its watcher, while it watches something kept for the visit.
    const view = provide('view', (ref) => ref.watch(room) * 2);
    let running = 0;
    const socket = provide(
      'socket',
      (ref) => {
        // Counts up at each build and down at each clean-up, so it tells how many sockets are open
        // at once.
        running++;
        ref.onDispose(() => running--);
        ref.listen(room, () => {});
        return null;
      },
      { keep: 'visit' },
    );
    const before = container.size;
    for (let id = 0; id < 200; id++) {
      enter(`${id}`);
      container.read(socket);
      for (let n = 0; n < 5; n++) container.read(seat(n));
      const stop = container.listen(view, () => {});
      container.handle(room).add();
      await clock.pass(10);
      stop();
    }
    // Of 200 sockets only the last visit's is open; each `enter` has ended the one before.
    expect(running).toBe(1);
    // Going to no visit at all has to release what the last one kept.
    enter(null);
    await clock.pass(10_000);
    expect([running, container.size, clock.waiting]).toEqual([0, before, 0]);
  });
});

describe('what has to be waited for', () => {
  it('keeps the old data while it loads again and after a failure', async () => {
    // One answer for each load, in order. A fourth load would find the list empty and get
    // undefined.
    const answers = [Promise.resolve(1), Promise.reject(new Error('no')), Promise.resolve(3)];
    const value = provideAsync('value', () => answers.shift() as Promise<number>);
    const container = new Container();
    const states: string[] = [];
    container.listen(value, ({ status, data }) => states.push(`${status} ${data}`), { immediate: true });
    await container.future(value);
    await expect(container.refresh(value)).rejects.toThrow('no');
    // The first `ask` loads again after the failure. The second must be content with the 3, as no
    // answer is left.
    for (const _ of [1, 2]) await expect(container.ask(value)).resolves.toBe(3);
    // `loading 1` and `error 1` show that the first data stays, both while a load runs and when it
    // fails.
    expect(states).toEqual(['loading undefined', 'data 1', 'loading 1', 'error 1', 'loading 1', 'data 3']);
  });

  it('answers those who wait for a build that never ends with the next build', async () => {
    // Only the first build gets stuck. The number in the answer tells which build it came from.
    let attempt = 0;
    const stuck = provideAsyncFamily('stuck', (_, id: string) =>
      ++attempt === 1 ? new Promise<string>(() => {}) : Promise.resolve(`${id} ${attempt}`),
    );
    const container = new Container();
    const waiting = container.future(stuck('a'));
    // Gives up the stuck build while somebody waits for it; the promise they hold must go over to
    // the second build.
    container.invalidate(stuck('a'));
    await expect(waiting).resolves.toBe('a 2');
    await clock.pass(0);
    expect(container.size).toBe(0);
  });

  it('lets commands of a replaced controller see their own state and change nothing', async () => {
    class Profile extends AsyncController<string> {
      protected override load() {
        return Promise.resolve('loaded');
      }
      rename(name: string) {
        this.state = AsyncValue.data(name);
      }
    }
    const profile = provideController('profile', () => new Profile(), { keep: 'app' });
    const container = new Container();
    await container.future(profile);
    // Fetched before the refresh, as a command would hold it that is still at work when the
    // controller is replaced.
    const old = container.handle(profile);
    old.rename('mine');
    await container.refresh(profile);
    old.rename('too late');
    // The old controller still sees its last accepted write. The later one is dropped without an
    // error.
    expect(old.state.data).toBe('mine');
    expect(container.read(profile).data).toBe('loaded');
  });

  it('a controller reads others in its fields, whichever are made on the way', () => {
    const container = new Container();
    const counter = provideController('counter', () => new Counter());
    class Double extends Controller<number> {
      /**
       * Uses `ref` in a field, which is set before the constructor's own body goes on, so `ref`
       * must be there as soon as `super()` has run.
       */
      readonly counter = this.ref.handle(counter);
      constructor(readonly factor: number) {
        super();
      }
      protected override build() {
        return this.factor * this.ref.watch(counter);
      }
    }
    // The counter is made for the constructor's argument, and is no part of what is made here.
    const double = provideController('double', () => new Double(container.read(counter) + 2));
    expect(container.handle(double).counter).toBe(container.handle(counter));
    container.handle(counter).add(3);
    // The write makes the controller anew, argument included: the factor is now 3 + 2 = 5, and 5
    // times 3 is 15. With the old factor of 2 it would be 6.
    expect([container.read(double), container.read(counter)]).toEqual([15, 3]);
  });

  it('takes overrides, also for one member of a family', () => {
    // Has no value of its own, so a container without an override for it fails at the first read.
    const store = provide<string>('store', () => {
      throw new Error('store must be given when the container is made');
    });
    const room = provideFamily('room', (_, id: string) => `room ${id}`);
    expect(() => new Container().read(store)).toThrow('must be given');
    const container = new Container({
      overrides: [override(store, () => 'opened'), override(room('1'), () => 'mine')],
    });
    // The override holds for room 1 alone; room 2 is still built by the family.
    expect([container.read(store), container.read(room('1')), container.read(room('2'))]).toEqual([
      'opened',
      'mine',
      'room 2',
    ]);
  });
});
