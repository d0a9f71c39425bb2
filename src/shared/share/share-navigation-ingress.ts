import { provide } from '@/core/state/provider';
import { type NavigationEngine, navigationEngineProvider } from '../navigation/navigation-engine';
import { parseUri } from '../navigation/protocol/uri';
import { type ShareLandingUriCodec, shareLandingUriCodecProvider } from './share-landing-uri-codec';

export type ShareNavigationIngressStatus = 'navigated' | 'invalidTarget' | 'navigationFailed';

/** The way back in for what was shared. */
export class ShareNavigationIngress {
  constructor(
    private readonly navigate: NavigationEngine['navigate'],
    private readonly codec: ShareLandingUriCodec,
  ) {}

  /** Puts what a shared link stands for in the place of all that is open. `location` is the link without its host. */
  async open(location: string): Promise<ShareNavigationIngressStatus> {
    const landingUrl = parseUri(`https://${this.codec.host}${location}`);
    const link = landingUrl && this.codec.toNavigationUri(landingUrl);
    if (!link || 'failure' in link) return 'invalidTarget';
    const { status } = await this.navigate({ uri: link.uri, source: 'share', options: { replace: true } });
    return status === 'success' ? 'navigated' : 'navigationFailed';
  }
}

export const shareNavigationIngressProvider = provide(
  'shareNavigationIngressProvider',
  (ref) =>
    new ShareNavigationIngress(
      ref.handle(navigationEngineProvider).navigate,
      ref.handle(shareLandingUriCodecProvider),
    ),
  { keep: 'app' },
);
