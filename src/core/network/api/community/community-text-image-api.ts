import type { Ref } from '../../../state/provider';
import { apiHttpClientProvider } from '../../api-http-client';
import { type ApiOf, apiOf, get, post, segmentOf } from '../endpoint';
import {
  CommunityTextImageCandidatePageResultDto,
  CommunityTextImageConfirmationResultDto,
  type CommunityTextImageEventDto,
  CommunityTextImageGenerationCreatedDto,
  CommunityTextImageGenerationSnapshotDto,
} from './community-text-image-dto';
import { CommunityTextImageSseParser } from './community-text-image-sse-parser';

const failWith = (message: string) => () => {
  throw new Error(message);
};

/** Turning a text into picture cards. A key that comes again means the same task, however often it is sent. */
export const communityTextImageRows = {
  createGeneration: post('/p/community/text-image/generations', {
    body: ({ text, idempotencyKey }: { text: string; idempotencyKey: string }) => ({ text, idempotencyKey }),
    read: CommunityTextImageGenerationCreatedDto.fromJson,
    empty: failWith('文字生图任务创建响应缺少任务标识'),
  }),
  fetchSnapshot: get('/p/community/text-image/generations/{generationId}', {
    read: CommunityTextImageGenerationSnapshotDto.fromJson,
    empty: failWith('文字生图快照响应为空'),
  }),
  fetchCandidates: get('/p/community/text-image/generations/{generationId}/candidates', {
    query: ({ cursor }: { cursor?: string | null }) => ({ cursor: cursor?.trim() || undefined }),
    read: CommunityTextImageCandidatePageResultDto.fromJson,
    empty: failWith('文字生图候选响应为空'),
  }),
  confirmCandidate: post('/p/community/text-image/generations/{generationId}/confirm', {
    body: ({ candidateId, idempotencyKey }: { candidateId: string; idempotencyKey: string }) => ({
      candidateId,
      idempotencyKey,
    }),
    read: CommunityTextImageConfirmationResultDto.fromJson,
    empty: failWith('文字生图确认响应为空'),
  }),
  cancelGeneration: post('/p/community/text-image/generations/{generationId}/cancel'),
};

interface Watch {
  readonly generationId: string;
  /** Where the service said that the events are. */
  readonly eventUrl?: string | null;
  /** The last event that arrived: the stream goes on behind it. */
  readonly lastEventId?: string | null;
  /** Ends the stream at once, also while nothing comes. */
  readonly signal?: AbortSignal;
}

export interface CommunityTextImageApi extends ApiOf<typeof communityTextImageRows> {
  /** Asks for nothing until somebody listens, and ends when the service closes the stream. */
  watchEvents(watch: Watch): AsyncGenerator<CommunityTextImageEventDto, void>;
}

export function communityTextImageApiOf(ref: Ref): CommunityTextImageApi {
  const client = ref.handle(apiHttpClientProvider);
  return {
    ...apiOf(ref, communityTextImageRows),
    async *watchEvents({ generationId, eventUrl, lastEventId, signal }) {
      const location =
        eventUrl?.trim() || `/p/community/text-image/generations/${segmentOf(generationId)}/events`;
      const last = lastEventId?.trim();
      const headers = { accept: 'text/event-stream', ...(last && { 'last-event-id': last }) };
      const { body } = await client.raw(location, { headers, signal, isStream: true });
      if (!body) throw new Error('文字生图事件流没有响应体');
      yield* CommunityTextImageSseParser.parse(body);
    },
  };
}
