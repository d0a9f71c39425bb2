/*
 * Checks how four record types turn loosely written service data into typed fields. Each row
 * handed to testReadings holds a record, the raw data and the fields expected from it. Between
 * them the rows cover flags, unknown words, alternative field names and times.
 */
import { testReadings } from '../test-records';
import { LiveRoomNewInfoVO } from './live-room-new-info-vo';
import { LiveTicketFreeUserCandidateDto } from './live-ticket-dto';
import { LiveRoomInfo, LiveUserLivingRoomData } from './live-user-living-room-data';

// Both times name one moment: 1_714_528_800 counts seconds, and '2024-05-01 10:00:00' is read as
// eight hours ahead of UTC, giving 02:00Z.
testReadings([
  [
    LiveRoomNewInfoVO,
    { onlineCount: 12.7, canWatch: ' YES ', canChat: '2', roomAvailability: 'watchable', publishIntent: 'x' },
    {
      onlineCount: 12,
      canWatch: true,
      canChat: false,
      roomAvailability: 'unknown',
      publishIntent: 'none',
      heatVersion: 0,
      resumeAvailable: null,
    },
  ],
  [
    LiveUserLivingRoomData,
    {
      liveRecordId: 77,
      accountPresence: ' CONNECTED ',
      roomState: '',
      resumeDeadlineAt: 1_714_528_800,
      tag: 'looks',
    },
    {
      recordId: '77',
      accountPresence: 'online',
      roomState: null,
      resumeDeadline: new Date('2024-05-01T02:00:00Z'),
      tag: 3,
    },
  ],
  [
    LiveRoomInfo,
    { currentSessionId: ' ', publisherSessionId: 's1', updateTime: '2024-05-01 10:00:00' },
    { currentSessionId: 's1', endTime: new Date('2024-05-01T02:00:00Z') },
  ],
  [
    LiveTicketFreeUserCandidateDto,
    { uid: 5, prettyNo: '888', isFansTeam: ' TRUE ' },
    { userId: '5', userNo: '888', prettyNo: '888', isFansTeam: true },
  ],
]);
