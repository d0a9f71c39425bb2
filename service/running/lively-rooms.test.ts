/*
 * Runs a whole lively service on a fake clock and checks what the world does by itself in its
 * rooms, and that stopping the service ends it. Both tests take a state, pass minutes by hand and
 * compare. The clock is installed before the service starts, so that the service's timers are
 * those `clock.pass` moves, and is restored last.
 */
import { expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { hearCloud } from '../messaging/hear-cloud';
import { startService } from '../start-service';
import { broadcasts, enter } from '../world/live/broadcasts';
import { GOODBYE } from '../world/live/rooms';
import { ledger } from '../world/money/ledger';
import { people } from '../world/people/people';
import { sessions } from '../world/people/sessions';

it('A lively world chats where somebody is, ends what is about to end, and begins something else', async () => {
  const clock = FakeClock.install();
  const service = await startService({ port: 0, app: null, isLively: true });
  const { world, hub } = service;
  const on = () => world.get(broadcasts).all();
  const ending = on().find(({ room }) => room.title.startsWith(GOODBYE));
  const [seen, unseen] = on().filter((one) => one !== ending);
  if (!ending || !seen || !unseen) throw new Error('Too little is on');
  const heard = { seen: 0, unseen: 0, ending: 0 };
  hearCloud(hub, seen.room.channelId, () => heard.seen++);
  hearCloud(hub, unseen.room.channelId, () => heard.unseen++);
  hearCloud(hub, ending.room.channelId, () => heard.ending++);
  // `seen` gets a watcher who has also entered, `unseen` the watcher alone, so silence there shows
  // that watching by itself brings no chat.
  seen.watchers.add('somebody');
  enter(seen, 'somebody');
  // Has looked in and left again.
  unseen.watchers.add('somebody');

  await clock.pass(60_000);
  expect(heard.seen).toBeGreaterThan(20);
  expect([heard.unseen, heard.ending]).toEqual([0, 0]);

  const before = on().length;
  // With the minute before, this makes five, which holds just one turn of the four-minute
  // programme.
  await clock.pass(4 * 60_000);
  expect(ending.state).toBe('ENDED');
  expect(heard.ending).toBeGreaterThan(0);
  expect(ending.room.title).not.toContain(GOODBYE);
  expect(on()).toHaveLength(before);
  expect(on().filter(({ room }) => room.title.startsWith(GOODBYE))).toHaveLength(1);

  await service.stop();
  const left = on().map(({ room }) => room.id);
  // Would hold two more turns, at minutes eight and twelve.
  await clock.pass(10 * 60_000);
  expect(on().map(({ room }) => room.id)).toEqual(left);
  clock.restore();
});

it('Nobody gives in the name of who has signed in, and a world where all have goes on', async () => {
  const clock = FakeClock.install();
  const service = await startService({ port: 0, app: null, isLively: true });
  const { world } = service;
  const everybody = [...world.get(people).keys()];
  // Opened and closed at once: having signed in counts, not a session still open.
  for (const id of everybody) world.get(sessions).close(world.get(sessions).open(id));
  for (const broadcast of world.get(broadcasts).all()) {
    broadcast.watchers.add('somebody');
    enter(broadcast, 'somebody');
  }
  const held = () =>
    everybody.map((personId) => world.get(ledger).balanceOf({ personId, type: 'WALLET', asset: 'DIAMOND' }));
  const before = held();
  // Takes in the programme's turn at minute four, too.
  await clock.pass(5 * 60_000);
  expect(held()).toEqual(before);
  await service.stop();
  clock.restore();
});
