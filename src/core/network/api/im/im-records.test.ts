/*
 * Feeds raw JSON to ImLoginDto through testReadings and lists the fields expected back, from a
 * number read as text to a room snapshot that is dropped because its roomId is blank.
 */
import { testReadings } from '../test-records';
import { ImLoginDto } from './im-login-dto';

testReadings([
  [
    ImLoginDto,
    {
      uid: 1001,
      sdkAppId: ' 1400 ',
      ticketEnabled: 'Yes',
      white: 0,
      runtimeSnapshot: {
        roomId: 7,
        accountPresence: 'online',
        topOnlineUsers: ['x', { userId: '' }, { userId: 7 }],
      },
    },
    {
      uid: '1001',
      token: '',
      sdkAppId: 1400,
      ticketEnabled: null,
      white: false,
      runtimeSnapshot: {
        onlineCount: 0,
        accountPresence: 'unknown',
        topOnlineUsers: [{ userId: '7', nickName: null }],
      },
    },
  ],
  [ImLoginDto, { runtimeSnapshot: { roomId: ' ' } }, { runtimeSnapshot: null }],
]);
