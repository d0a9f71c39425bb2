import { communityApiProvider } from '@/core/network/api/community-api';
import { dramaApiProvider } from '@/core/network/api/drama-api';
import { familyApiProvider } from '@/core/network/api/family-api';
import { levelApiProvider } from '@/core/network/api/level-api';
import { mallApiProvider } from '@/core/network/api/mall-api';
import { ocrApiProvider } from '@/core/network/api/ocr-api';
import { partnerApiProvider } from '@/core/network/api/partner-api';
import { prettyNoApiProvider } from '@/core/network/api/pretty-no-api';
import { settlementAuthApiProvider } from '@/core/network/api/settlement-auth-api';
import { teenVideoApiProvider } from '@/core/network/api/teen-video-api';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import type { RunningService } from './start-service';
import { sessions } from './world/sessions';

let reply = '';

/** What the service sent last to any of these apps, byte for byte; empty for a stream. */
export const lastReply = () => reply;

export type TestApp = ReturnType<typeof testApp>;

/** The clients of the mall, the community and what goes with them, as the app of one person has them, or of a guest. */
export function testApp({ addresses, world }: RunningService, personId: string | null) {
  const token = personId && world.get(sessions).open(personId);
  const client = new ApiHttpClient(addresses.api, {
    transport: async (request) => {
      const response = await fetch(request);
      const isStream = response.headers.get('content-type') === 'text/event-stream';
      reply = isStream ? '' : await response.clone().text();
      return response;
    },
    authorize: async () => ({ ...(token && { authorization: token }) }),
  });
  const container = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
  return {
    ...container.read(mallApiProvider),
    ...container.read(communityApiProvider),
    drama: container.read(dramaApiProvider),
    family: container.read(familyApiProvider),
    level: container.read(levelApiProvider),
    ocr: container.read(ocrApiProvider),
    partner: container.read(partnerApiProvider),
    prettyNo: container.read(prettyNoApiProvider),
    settlementAuth: container.read(settlementAuthApiProvider),
    teenVideo: container.read(teenVideoApiProvider),
  };
}
