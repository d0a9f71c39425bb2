/**
 * What is shared leaves the app as an address on the service's web pages, and comes back as one: the same link into
 * the app, written for the web.
 */
import { Env } from '@/core/config/env';
import { provide } from '@/core/state/provider';
import { buildUri, type Uri } from '../navigation/protocol/uri';

const LONGEST = 2048;

export type ShareLandingUriFailure =
  'invalidHost' | 'tooLong' | 'invalidScheme' | 'fragmentNotAllowed' | 'missingResource' | 'unsupportedPath';

export type ShareLandingUriResult = { readonly uri: Uri } | { readonly failure: ShareLandingUriFailure };

export class ShareLandingUriCodec {
  /** Links are made for `host` and taken from any of `acceptedHosts`. */
  constructor(
    readonly host: string,
    private readonly acceptedHosts: readonly string[],
  ) {}

  /** The web address of a link into the app. */
  toLandingPage(navigationUri: Uri): ShareLandingUriResult {
    if (!this.acceptedHosts.includes(this.host)) return { failure: 'invalidHost' };
    const checked = checkNavigationUri(navigationUri);
    if ('failure' in checked) return checked;
    const { host, segments, query } = navigationUri;
    const uri = buildUri('https', this.host, ['share', host, ...segments], query);
    return uri.text.length > LONGEST ? { failure: 'tooLong' } : { uri };
  }

  /** The link into the app that a web address stands for. */
  toNavigationUri(landingUrl: Uri): ShareLandingUriResult {
    const { text, fragment, segments, query } = landingUrl;
    if (text.length > LONGEST) return { failure: 'tooLong' };
    if (fragment !== null) return { failure: 'fragmentNotAllowed' };
    if (!this.isLandingPage(landingUrl)) return { failure: 'invalidHost' };
    const [first, second, third, fourth] = segments;
    if (first === 'share' && second !== undefined) return linkTo(second, segments.slice(2), query);
    if (first === 'wechat' && second === 'share' && fourth !== undefined && segments.length === 4) {
      if (third === 'live') return linkTo('live', ['room', fourth], null);
      if (third === 'post') return linkTo('community', ['post', fourth], null);
    }
    return { failure: 'unsupportedPath' };
  }

  /** Whether an address is one of the service's web pages. */
  isLandingPage({ scheme, host, port, userInfo }: Uri): boolean {
    return scheme === 'https' && this.acceptedHosts.includes(host) && port === null && !userInfo;
  }
}

function linkTo(resource: string, segments: readonly string[], query: string | null): ShareLandingUriResult {
  return resource.trim()
    ? checkNavigationUri(buildUri('mv', resource, segments, query))
    : { failure: 'missingResource' };
}

function checkNavigationUri(uri: Uri): ShareLandingUriResult {
  if (uri.text.length > LONGEST) return { failure: 'tooLong' };
  if (uri.scheme !== 'mv') return { failure: 'invalidScheme' };
  if (uri.fragment !== null) return { failure: 'fragmentNotAllowed' };
  return uri.host.trim() && uri.port === null && !uri.userInfo ? { uri } : { failure: 'missingResource' };
}

export const shareLandingUriCodecProvider = provide(
  'shareLandingUriCodecProvider',
  () =>
    new ShareLandingUriCodec(
      Env.instance.shareLandingHost,
      // A link that was shared from another environment leads to the same place in this one.
      ['dev', 'pre', 'prod'].map((environment) => Env.resolve(environment).shareLandingHost),
    ),
  { keep: 'app' },
);
