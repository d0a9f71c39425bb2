/*
 * Checks the second names of a live room's fields and which codes pass as a live type.
 */
import { expect, it } from 'vitest';
import { HomeLiveRoomDto, HomeLiveTypeOptionDto } from './home-api';

it('reads a live room by whatever names its fields have', () => {
  // The time names no zone and is read as UTC+8.
  const room = { userId: 7, name: ' 夜话 ', onlineCount: '12', pic: '/a', updateTime: '2024-05-01 10:00:00' };
  expect(HomeLiveRoomDto.fromJson(room)).toMatchObject({
    anchorUserId: '7',
    roomName: '夜话',
    heat: 12,
    anchorAvatar: '/a',
    updateTime: new Date('2024-05-01T10:00:00+08:00'),
  });
});

it.each([
  [' 12 ', 12],
  [0, 0],
])('reads the live type %j', (dictCode, code) => {
  expect(HomeLiveTypeOptionDto.fromJson({ dictCode }).code).toBe(code);
});

// `Number` makes 7 of '007' and 0 of '', so these two fail only because the number must give back
// the same text.
it.each(['12a', '-1', '007', '', null])('refuses the live type %j', (dictCode) => {
  expect(() => HomeLiveTypeOptionDto.fromJson({ dictCode })).toThrow('LIVE_TYPE dictCode 非数字');
});
