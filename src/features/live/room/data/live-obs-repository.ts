/*
 * Puts one question to the live service, whether the user may broadcast from a computer, as a
 * named call marked quiet. The repository keeps no answer of its own; the provider joins the api
 * with the ServiceCalls that carry the question.
 */
import {
  type LiveObsApi,
  type LiveObsEligibility,
  liveObsApiProvider,
} from '@/core/network/api/live/live-obs-api';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

export class LiveObsRepositoryImpl {
  constructor(
    private readonly api: LiveObsApi,
    private readonly calls: ServiceCalls,
  ) {}

  /** Whether the user may send the picture from a computer. */
  getEligibility(): Promise<LiveObsEligibility> {
    return this.calls.make({ name: '[LiveObsRepository] 查询资格', quiet: 'always' }, () =>
      this.api.getEligibility(),
    );
  }
}

export const liveObsRepositoryProvider = provide(
  'liveObsRepositoryProvider',
  (ref) =>
    new LiveObsRepositoryImpl(ref.handle(liveObsApiProvider), new ServiceCalls(ref, { asksToSignIn: true })),
  { keep: 'app' },
);
