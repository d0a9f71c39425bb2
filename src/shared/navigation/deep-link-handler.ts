import type { ShareLandingUriCodec } from '../share/share-landing-uri-codec';
import type { NavigationRequest } from './models/navigation-request';
import { buildUri, type Uri } from './protocol/uri';

/** What a web address on the pages for shared links may name right away. */
const resources = ['banner-activity', 'community', 'drama', 'live', 'product', 'search', 'user'];

/** Decides which links from outside are let in. Anybody can send one. */
export class DeepLinkHandler {
  constructor(private readonly codec: ShareLandingUriCodec) {}

  toRequest(uri: Uri): NavigationRequest | null {
    const options = { replace: true };
    if (uri.fragment !== null || uri.port !== null || uri.userInfo) return null;
    if (uri.scheme === 'mv') return uri.host.trim() ? { uri, source: 'deepLink', options } : null;
    if (!this.codec.isLandingPage(uri)) return null;
    const shared = this.codec.toNavigationUri(uri);
    if ('uri' in shared) return { uri: shared.uri, source: 'share', options };
    const [resource = '', ...segments] = uri.segments;
    if (!resources.includes(resource) || segments.length === 0) return null;
    return { uri: buildUri('mv', resource, segments, uri.query), source: 'deepLink', options };
  }
}
