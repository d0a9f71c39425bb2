/*
 * Posts two pieces of ticket news and answers their room queries in reverse, to check that the
 * older answer doesn't send the viewer to the gate. Each piece reads the info first and the
 * snapshot after it, so the number of snapshot readings shows how many have been dealt with.
 */
import { expect, it } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import { override } from '@/core/state/container';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { ticketNewsSignal } from '../../room/signals/ticket-news';
import { liveRecord, openTestRooms } from '../../room/state/open-test-room';
import { ticketNewsProvider } from './ticket-news';

it('lets nobody out for what the room said before the newest news', async () => {
  // In the order of asking: the first belongs to 'ticket_activated', the second to
  // 'ticket_charge_disabled'.
  const answers: Deferred<LiveRoomNewInfoVO>[] = [];
  const getRoomInfo = () => {
    const answer = deferred<LiveRoomNewInfoVO>();
    answers.push(answer);
    return answer.promise;
  };
  let readings = 0;
  const getRoomSnapshot = async () => {
    readings++;
    return liveRecord;
  };
  const { container, inside } = openTestRooms([
    override(liveRepositoryProvider, () => ({ getRoomInfo }) as never),
    override(liveRecordRuntimeV2ApiProvider, () => ({ getRoomSnapshot }) as never),
  ]);
  const room = inside();
  // Creating the provider is what makes it listen, so this has to come before the posts.
  container.handle(ticketNewsProvider);
  for (const type of ['ticket_activated', 'ticket_charge_disabled'])
    container.handle(ticketNewsSignal).post({ type, userId: null } as never);
  const [costly, free] = [1, 0].map((ticketEnabled) => LiveRoomNewInfoVO.fromJson({ ticketEnabled }));
  answers[1]?.resolve(free as LiveRoomNewInfoVO);
  // The newer news must be through before the older answer arrives, or the order under test
  // wouldn't occur.
  await expect.poll(() => readings).toBe(1);
  answers[0]?.resolve(costly as LiveRoomNewInfoVO);
  await expect.poll(() => readings).toBe(2);
  expect([room.state.stage, room.state.access.ticketed]).toEqual(['audienceWatching', false]);
});
