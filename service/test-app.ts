/*
 * Gives tests the API clients of the app, wired to a running service over real HTTP. Both
 * factories go through one private helper, which opens a session for the person, builds an HTTP
 * client for the service's address and puts it into a new container, from which the clients are
 * then read. The last reply is kept in module state that all these apps share, so a check against
 * it has to come before the next request.
 */
import { familyApiProvider } from '@/core/network/api/anchor/family-api';
import { ocrApiProvider } from '@/core/network/api/anchor/ocr-api';
import { partnerApiProvider } from '@/core/network/api/anchor/partner-api';
import { settlementAuthApiProvider } from '@/core/network/api/anchor/settlement-auth-api';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { dramaApiProvider } from '@/core/network/api/drama/drama-api';
import { teenVideoApiProvider } from '@/core/network/api/drama/teen-video-api';
import { fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import { giftApiProvider } from '@/core/network/api/gift/gift-api';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { liveApiProvider } from '@/core/network/api/live/live-api';
import { liveRecordRuntimeV2ApiProvider } from '@/core/network/api/live/live-record-runtime-v2-api';
import { liveRoomEncryptApiProvider } from '@/core/network/api/live/live-room-encrypt-api';
import { liveRoomRecordPermissionApiProvider } from '@/core/network/api/live/live-room-record-permission-api';
import { liveTicketApiProvider } from '@/core/network/api/live/live-ticket-api';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { appNotificationApiProvider } from '@/core/network/api/notification/app-notification-api';
import { searchFusionApiProvider } from '@/core/network/api/search/search-fusion-api';
import { levelApiProvider } from '@/core/network/api/user/level-api';
import { prettyNoApiProvider } from '@/core/network/api/user/pretty-no-api';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import type { RunningService } from './start-service';
import { sessions } from './world/people/sessions';

/**
 * One variable for all apps made here: when requests overlap, the body that is read last wins.
 * Compare it right after a single awaited call.
 */
let reply = '';

/** What the service sent last to any of these apps, byte for byte; empty for a stream. */
export const lastReply = () => reply;

/** What the app of one person has, or of a guest, on the phone of that name. */
function containerOf({ addresses, world }: RunningService, personId: string | null, phone = 'a'): Container {
  // A guest opens no session, so the token stays null and no authorization header is sent. A
  // person gets a session for each app that is made for them.
  const token = personId && world.get(sessions).open(personId);
  const client = new ApiHttpClient(addresses.api, {
    transport: async (request) => {
      const response = await fetch(request);
      const isStream = response.headers.get('content-type') === 'text/event-stream';
      // A body can be read only once, so the text is taken from a clone and the client gets the
      // original unread. A stream may stay open for as long as it likes, and waiting for its text
      // would hold the response back from the client.
      reply = isStream ? '' : await response.clone().text();
      return response;
    },
    // The referer names the phone as the app's own address does: phone 'b' gives `/?device=b`
    // behind the address of the page.
    authorize: async () => ({
      referer: `${addresses.page}/?device=${phone}`,
      ...(token && { authorization: token }),
    }),
  });
  // Only the HTTP client is replaced. Clients that are built on it send their calls through the
  // transport above.
  return new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
}

/**
 * Follows what the factory returns, so a client that is added there is in the type as well.
 */
export type TestApp = ReturnType<typeof testApp>;

/** The clients of the mall, the community and what goes with them. */
export function testApp(service: RunningService, personId: string | null) {
  const container = containerOf(service, personId);
  // The first two are spread out flat, the others stand under a name. On equal keys the later one
  // wins, so a community method would hide a mall method of the same name.
  return {
    ...container.read(mallApiProvider),
    ...container.read(communityApiProvider),
    drama: container.read(dramaApiProvider),
    family: container.read(familyApiProvider),
    level: container.read(levelApiProvider),
    notification: container.read(appNotificationApiProvider),
    ocr: container.read(ocrApiProvider),
    partner: container.read(partnerApiProvider),
    prettyNo: container.read(prettyNoApiProvider),
    searchFusion: container.read(searchFusionApiProvider),
    settlementAuth: container.read(settlementAuthApiProvider),
    teenVideo: container.read(teenVideoApiProvider),
  };
}

export type LiveTestApp = ReturnType<typeof liveTestApp>;

/** The clients of the live rooms and of the chats. */
export function liveTestApp(service: RunningService, personId: string | null, phone?: string) {
  // Without a phone, undefined is passed on and the default 'a' applies. With 'b' the same person
  // calls from the other phone, in another session.
  const container = containerOf(service, personId, phone);
  return {
    live: container.read(liveApiProvider),
    runtime: container.read(liveRecordRuntimeV2ApiProvider),
    ticket: container.read(liveTicketApiProvider),
    fanClub: container.read(fanClubApiProvider),
    encrypt: container.read(liveRoomEncryptApiProvider),
    recordPermission: container.read(liveRoomRecordPermissionApiProvider),
    gift: container.read(giftApiProvider),
    im: container.read(wuKongImApiProvider),
    chat: container.read(imPrivateApiProvider),
  };
}
