/*
 * Pins down the exact method, path, query and body that calls to three live APIs produce. The
 * table pairs each call with its full request line, so key order, dropped fields and quotes around
 * ids all count. A separate test covers calls that must stop before a request goes out. Both parts
 * rely on the shared container and its `requests` log.
 */
import { expect, it } from 'vitest';
import { container, ID, requests, testRequests } from '../test-requests';
import { liveApiProvider } from './live-api';
import { liveRoomEncryptApiProvider } from './live-room-encrypt-api';
import { liveTicketApiProvider } from './live-ticket-api';

const live = container.read(liveApiProvider);
const ticket = container.read(liveTicketApiProvider);
const encrypt = container.read(liveRoomEncryptApiProvider);
/**
 * Spread into both updateLivingSettings calls, which differ in ids: a tier of '0' is left out, and
 * a blank monthly config goes out as null.
 */
const unpaid = { encryptEnabled: true, ticketEnabled: false, previewDurationSeconds: 0 };
/**
 * Zeros are still sent. playbackSourceVersion goes out last, renamed playbackSourceEventVersion.
 */
const versions = {
  metricsVersion: 0,
  roomStateVersion: 2,
  audienceStateVersion: 0,
  playbackSourceVersion: 4,
  heatVersion: 0,
  sessionVersion: 0,
  mediaHealthVersion: 0,
};

testRequests([
  [() => live.getRoomInfo({ roomId: ID }), `GET /p/live/liveRoom/getRoomInfo?roomId=${ID}`],
  [
    () => live.getRoomInfo({ roomId: ID, versions }),
    `GET /p/live/liveRoom/getRoomInfo?roomId=${ID}&metricsVersion=0&roomStateVersion=2&audienceStateVersion=0&heatVersion=0&sessionVersion=0&mediaHealthVersion=0&playbackSourceEventVersion=4`,
  ],
  [
    () => live.updateLivingSettings({ ...unpaid, ticketPriceTierId: '0', monthlyTicketConfigId: ' ' }),
    'PUT /p/live/liveRoom/updateLivingSettings {"encryptEnabled":true,"ticketEnabled":false,"monthlyTicketConfigId":null,"previewDurationSeconds":0}',
  ],
  [
    () => live.updateLivingSettings({ ...unpaid, ticketPriceTierId: ID, expectedMonthlyTicketVersion: 3 }),
    `PUT /p/live/liveRoom/updateLivingSettings {"encryptEnabled":true,"ticketEnabled":false,"ticketPriceTierId":${ID},"expectedMonthlyTicketVersion":3,"previewDurationSeconds":0}`,
  ],
  [
    () => live.muteSession({ roomId: ID, targetUserId: '7' }),
    `POST /p/live/supervisor/punish/mute {"roomId":${ID},"targetUserId":7,"punishType":1}`,
  ],
  [
    () => ticket.purchase({ roomId: ' 1 ', liveRecordId: ID, configId: ' ', ticketTypeCode: 'SINGLE' }),
    `POST /p/app/live/ticket/purchase {"roomId":"1","liveRecordId":"${ID}","ticketTypeCode":"SINGLE"}`,
  ],
  [
    () => ticket.batchSaveFreeUsers({ freeDurationOptionId: '1', userIds: [' '], candidateType: 'FAN' }),
    'POST /p/app/live/ticket/free-user/batch {"freeDurationOptionId":"1","candidateType":"FAN"}',
  ],
  [
    () => encrypt.verify({ roomId: ' 1024 ', password: ' 0420 ' }),
    'POST /p/live/liveRoom/encrypt/verify {"roomId":1024,"password":"0420"}',
  ],
  [
    () => encrypt.config({ roomId: ' r1 ', encryptEnabled: false, password: ' ' }),
    'PUT /p/live/liveRoom/encrypt/config {"roomId":"r1","encryptEnabled":false}',
  ],
]);

it('sends nothing where an identifier is none or there is nothing to do', async () => {
  // The log is shared, so entries from earlier calls would fail the final comparison.
  requests.length = 0;
  // The blank id is trimmed away, which leaves nobody to remove; the call resolves without a
  // request.
  await ticket.removeFreeUsers({ userIds: [' '] });
  // Both ids are blank, but roomId is checked first, so the error names it.
  await expect(ticket.purchase({ roomId: ' ', liveRecordId: '' })).rejects.toThrow('roomId 不能为空');
  // With both ids filled, the check for configId or ticketTypeCode is reached and throws.
  await expect(ticket.purchase({ roomId: '1', liveRecordId: '2' })).rejects.toThrow('至少需要传入一个');
  expect(requests).toEqual([]);
});
