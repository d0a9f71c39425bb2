/*
 * Lets an anchor lock their room with a password, lets viewers unlock it for themselves, and
 * decides who may record. The lock of a room holds its password, a version and the people admitted
 * so far. Verifying adds to those people, and the status endpoint reports how a user stands.
 * Recording is checked against mayRecord, both when asked about and when used, and each use is
 * noted in a shared list.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Family, get, post, put } from '../../endpoint';
import { limits } from '../../world/limits';
import { broadcasts } from '../../world/live/broadcasts';
import { recordings } from '../../world/live/recordings';
import { roomLocks } from '../../world/live/room-locks';
import { findRoom, ownRoomOf } from '../../world/live/rooms';
import { tickets } from '../../world/live/tickets';
import { anchorAuths } from '../../world/people/anchor-auths';
import { tellDirty } from './live-room-news';
import { mayRecord } from './live-room-record';

/** Rooms with a password, and who may record what happens in one. */
export const liveRoomAccess: Family = {
  endpoints: [
    put('/p/live/liveRoom/encrypt/config', 'user', (call) => {
      const { world, user, body } = call;
      const room = ownRoomOf(world, user.id);
      if (room.id !== body.string('roomId')) throw new BusinessError('403', '这不是你的直播间');
      const isLocked = body.boolValue('encryptEnabled');
      const password = body.string('password');
      // Checked as text, so leading zeros count: "0042" passes, while "123" and "12345" don't.
      // Unlocking needs no password.
      if (isLocked && !/^\d{4}$/.test(password)) throw new BusinessError('400', '直播间密码须为四位数字');
      const broadcast = world.get(broadcasts).of(room.id);
      // A password and a single ticket exclude each other only while the room is on the air.
      if (isLocked && broadcast && world.get(tickets).settingOf(room).single)
        throw new BusinessError('400', '付费直播已开启，不可同时开启加密直播');
      // Null stands for an open room, and a password sent along with an unlock request is dropped.
      world.get(roomLocks).change(room, isLocked ? password : null);
      if (broadcast) tellDirty(call, broadcast);
    }),
    post('/p/live/liveRoom/encrypt/verify', 'user', ({ world, user, body }) => {
      const room = findRoom(world, body.string('roomId'));
      const lock = world.get(roomLocks).of(room);
      // In a room without a password any answer is right.
      const isRight = lock.password === null || body.string('password') === lock.password;
      const wrong = new BusinessError('1019002062', '密码错误');
      // The key joins room and user, so one person's wrong guesses aren't counted against
      // another's. Admission follows this call and relies on it to throw for a wrong password.
      world.get(limits).expectRight(`room password/${room.id}/${user.id}`, isRight, wrong);
      lock.admitted.add(user.id);
    }),
    get('/p/live/liveRoom/encrypt/status', 'user', ({ world, user, query }) => {
      const room = findRoom(world, query.string('roomId'));
      const { password, version } = world.get(roomLocks).of(room);
      return {
        roomId: room.id,
        encryptEnabled: password !== null,
        encryptRequired: password !== null && user.id !== room.anchorId,
        hasEncryptPermission: world.get(roomLocks).admits(room, user.id),
        passwordMasked: password ? '****' : '',
        passwordVersion: version,
      };
    }),
    get('/p/live/liveRoom/encrypt/permission', 'user', ({ world, user }) => ({
      hasEncryptPermission: world.get(anchorAuths).admits(user.id),
    })),

    get('/p/live/access/record-permission/status', 'user', ({ world, user, query }) => ({
      hasRecordPermission: mayRecord(world, findRoom(world, query.string('roomId')), user.id),
    })),
    post('/p/live/access/record-permission/use', 'user', ({ world, user, query }) => {
      const room = findRoom(world, query.string('roomId'));
      // Asked again at the moment of use, since the right may have changed after the app looked at
      // the status.
      if (!mayRecord(world, room, user.id)) throw new BusinessError('403', '无录屏权限');
      world.get(recordings).push({ personId: user.id, roomId: room.id, at: clock.now() });
    }),
    get('/dev/recordings', 'anybody', ({ world }) => world.get(recordings)),
  ],
};
