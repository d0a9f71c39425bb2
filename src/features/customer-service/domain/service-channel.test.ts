/*
 * Checks when the service is asked to greet, who is written to when a channel names nobody, and
 * which cloud names are accepted.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ChannelVoDto } from '@/core/network/api/im/im-channel-dto';
import { isSupportedProvider, needsAutoReply, peerOf } from './service-channel';

// Noon on 3 May 2026, as months count from 0; the two texts below are today and yesterday only by
// this clock.
testClock(new Date(2026, 4, 3, 12).getTime());

const [today, yesterday] = ['2026-05-03 09:00:00', '2026-05-02 23:00:00'];

// In the fourth row shopStatus 0 outweighs today's answer: being offline is enough for a greeting,
// unless one was sent before, as in the fifth.
test.each([
  ['nobody has answered yet', 1, 0, '', true],
  ['somebody has answered today', 1, 0, today, false],
  ['somebody answered yesterday', 1, 0, yesterday, true],
  ['nobody is there any more', 0, 0, today, true],
  ['the service has greeted before', 0, 1, '', false],
])('the service greets where %s: %s %s %s %s', (_, shopStatus, sendAutoReply, personReplyTime, greets) => {
  const imChannel = { sendAutoReply, personReplyTime };
  expect(needsAutoReply(ChannelVoDto.fromJson({ channelId: 'c', shopStatus, imChannel }))).toBe(greets);
});

test('who names nobody means the platform’s own service, at the one cloud that this app knows', () => {
  // A peerUserId of blanks counts as none, so peerOf goes on to the next channel.
  const [nobody, somebody] = [{ peerUserId: ' ' }, { peerUserId: ' desk_2 ' }].map(ChannelVoDto.fromJson);
  expect(peerOf(nobody as ChannelVoDto)).toBe('customer_service');
  expect(peerOf(nobody as ChannelVoDto, somebody as ChannelVoDto)).toBe('desk_2');
  expect([null, '', ' Tencent ', 'other'].map(isSupportedProvider)).toEqual([true, true, true, false]);
});
