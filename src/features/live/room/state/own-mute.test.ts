/*
 * Checks who may talk, by feeding the mute from its two sources: the room's description and the
 * punish status that the service answers. Each test opens its own room and swaps the status that
 * the next query gets. The test clock then runs so that answers arrive and timed mutes end.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { LivePunishStatusVo } from '@/core/network/api/live/live-audience-dto';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { type LiveRepository, liveRepositoryProvider } from '../data/live-repository';
import { kickedExitSignal } from '../signals/kicked-exit';
import { openTestRooms } from './open-test-room';
import { ownMuteProvider } from './own-mute';

const clock = testClock(Date.UTC(2026, 4, 1));

function open() {
  // An empty object is an answer without any punishment; null stands for a service that can't be
  // asked, and leaves the mute as it is.
  let status: object | null = {};
  const live: Partial<LiveRepository> = {
    getPunishStatus: async () => status && LivePunishStatusVo.fromJson(status),
  };
  const { container, enter } = openTestRooms([
    override(liveRepositoryProvider, () => live as LiveRepository),
    override(currentUserIdProvider, () => 'ben'),
  ]);
  const room = enter();
  const mute = container.handle(ownMuteProvider);
  const answer = (next: object | null) => {
    status = next;
  };
  const read = async (next: object | null) => {
    answer(next);
    await mute.readAgain();
    // These five seconds count towards a timed mute, so two reads use up ten.
    await clock.pass(5000);
    return mute.state;
  };
  return { container, room, mute, answer, read };
}

test('is what the service says, whatever was said before', async () => {
  const { mute, read } = open();
  // Months count from 0, so this is 1 May, 01:00 UTC. The service's 09:00 below is the same
  // moment, as its times are eight hours ahead of UTC.
  const until = Date.UTC(2026, 4, 1, 1);
  const timed = { banned: true, timeBanned: true, activePunishList: [{ endTime: '2026-05-01 09:00:00' }] };
  expect(await read({ banned: true })).toEqual({ until: null });
  expect(await read(null)).toEqual({ until: null });
  expect(await read({})).toBeNull();
  // Somebody who may talk and is muted for an hour then may not.
  expect(await read(timed)).toEqual({ until });
  await clock.pass(3_600_000);
  expect(mute.state).toBeNull();
});

test('the room’s description says it before the service tells until when', async () => {
  const { room, mute } = open();
  room.takeInfo(LiveRoomNewInfoVO.fromJson({ roomId: '7', viewerAccess: { timeBanned: true } }));
  // No time has passed yet: the description alone mutes, with an open end. The empty status that
  // arrives afterwards lifts it.
  expect(mute.state).toEqual({ until: null });
  await clock.pass(100);
  expect(mute.state).toBeNull();
});

test('nobody is muted for longer because the service can’t be asked', async () => {
  const { room, mute, answer, read } = open();
  const tellRoom = (clubName: string) =>
    room.takeInfo(LiveRoomNewInfoVO.fromJson({ roomId: '7', clubName, viewerAccess: { timeBanned: true } }));
  // 08:01 is one minute after the clock's start. Ten seconds are gone when the room speaks again,
  // and 60 more go past the end. The description must not replace the known end with an open one.
  await read({ timeBanned: true, activePunishList: [{ endTime: '2026-05-01 08:01:00' }] });
  await read(null);
  tellRoom('Stars');
  await clock.pass(60_000);
  expect(mute.state).toBeNull();

  // Nobody has heard until when: whoever wants to talk finds out.
  tellRoom('Moons');
  await clock.pass(5000);
  answer({});
  // The call still answers true from the old state, but asks the service because the end is
  // unknown. The empty status then lifts the mute for the next try.
  expect(mute.hinders()).toBe(true);
  await clock.pass(5000);
  expect(mute.hinders()).toBe(false);
});

test('a decision about something else keeps nobody from talking', async () => {
  const { read } = open();
  // The list holds an end in June, but neither banned nor timeBanned is set, and only these flags
  // mute.
  expect(await read({ activePunishList: [{ endTime: '2026-06-01 08:00:00' }] })).toBeNull();
});

test('whoever has been shut out has to leave', async () => {
  const { container, read } = open();
  await read({ kickedOut: true });
  expect(container.read(kickedExitSignal)).toHaveLength(1);
});
