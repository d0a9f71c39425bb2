import { provide } from '@/core/state/provider';
import { navigationDeepLinkChannel } from '@/host/channels/navigation-deep-link';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { shareLandingUriCodecProvider } from '../share/share-landing-uri-codec';
import { DeepLinkHandler } from './deep-link-handler';
import type { NavigationResult } from './models/navigation-result';
import { type NavigationEngine, navigationEngineProvider } from './navigation-engine';
import { parseUri } from './protocol/uri';

/** Takes in the links that open the app from outside. */
export class DeepLinkIngress {
  private stop: (() => void) | null = null;

  constructor(
    private readonly bridge: HostBridge,
    private readonly handler: DeepLinkHandler,
    private readonly navigate: NavigationEngine['navigate'],
  ) {}

  /** Opens the link that started the app, if one did, and from now on each that comes. */
  async start(): Promise<void> {
    if (this.stop) return;
    this.stop = this.bridge.listen(navigationDeepLinkChannel, 'onLink', (link) => void this.open(link));
    const link = await this.bridge.invoke(navigationDeepLinkChannel, 'getInitialLink');
    if (link !== null) await this.open(link);
  }

  /** Null for a link that isn't let in. */
  async open(link: string): Promise<NavigationResult | null> {
    const uri = parseUri(link);
    const request = uri && this.handler.toRequest(uri);
    return request ? this.navigate(request) : null;
  }

  dispose(): void {
    this.stop?.();
  }
}

export const deepLinkIngressProvider = provide(
  'deepLinkIngressProvider',
  (ref) => {
    const ingress = new DeepLinkIngress(
      ref.handle(hostBridgeProvider),
      new DeepLinkHandler(ref.handle(shareLandingUriCodecProvider)),
      ref.handle(navigationEngineProvider).navigate,
    );
    ref.onDispose(() => ingress.dispose());
    return ingress;
  },
  { keep: 'app' },
);
