/*
 * Checks that the service can take a room, or the whole sign-in, away from a session without the
 * phone's doing. Both tests use one running service, and signedIn gives them sessions whose socket
 * sends nothing.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { WebSocket } from 'ws';
import { imSdkCodes } from '@/host/channels/im-sdk';
import { Connection } from '../sockets/hub';
import { type RunningService, startService } from '../start-service';
import { liveTestApp } from '../test-app';
import { broadcasts } from '../world/live/broadcasts';
import { people } from '../world/people/people';
import { cloudIdOf } from './cloud-ids';
import { askWhoIsThere, CloudSession } from './cloud-session';
import { signatureOf } from './signatures';

let service: RunningService;
beforeAll(async () => {
  // Port 0 lets the system pick a free one.
  service = await startService({ port: 0, app: null });
});
afterAll(() => service.stop());

/** Somebody's line to the cloud, without the phone. */
function signedIn(personId: string) {
  const socket: Partial<WebSocket> = { send: () => {} };
  const session = new CloudSession(new Connection(socket as WebSocket, 'a'), service);
  const { userSig } = signatureOf(personId);
  session.login(cloudIdOf(personId), userSig);
  return { session, userSig };
}

it('Whoever is sent out of a room hears no more of it, whatever their app does', async () => {
  const { world } = service;
  const room = world.get(broadcasts).all()[0]?.room;
  if (!room) throw new Error('Nothing is on');
  // The anchor is the one who sends out, so the viewer has to be somebody else.
  const viewerId = [...world.get(people).keys()].find((id) => id !== room.anchorId) ?? '';
  const { session } = signedIn(viewerId);
  session.hear(room.channelId);
  const about = { roomId: room.id, targetUserId: viewerId };
  await liveTestApp(service, room.anchorId).live.kickFromSession(about);
  // Only the room is lost: the person stays signed in.
  expect([session.isIn, session.hears(room.channelId)]).toEqual([true, false]);
});

it('A phone that has to show who it is needs a signature that was made since', () => {
  const [personId = '', otherId = ''] = service.world.get(people).keys();
  // The second person shows that asking one account leaves others alone.
  const [{ session, userSig }, other] = [signedIn(personId), signedIn(otherId)];
  askWhoIsThere(service.hub, personId);
  expect([session.isIn, other.session.isIn]).toEqual([false, true]);
  const again = (signature: string) => () => session.login(cloudIdOf(personId), signature);
  // This signature worked a moment ago and hasn't run out by itself: askWhoIsThere has withdrawn
  // it.
  expect(again(userSig)).toThrow(expect.objectContaining({ code: imSdkCodes.signatureExpired }));
  again(signatureOf(personId).userSig)();
  expect(session.isIn).toBe(true);
});
