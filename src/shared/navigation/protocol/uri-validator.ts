/*
 * Tells typed web addresses without a scheme from those that have one, and puts https before the
 * former.
 */
import { parseUri, type Uri } from './uri';

const WITH_SLASHES = /^[a-z][a-z0-9+.-]*:\/\//i;
/**
 * Schemes that are believed without slashes. For others a colon proves nothing, since it may stand
 * before a port.
 */
const withoutSlashes = [
  ...['mv', 'http', 'https', 'about'],
  ...['weixin', 'alipays', 'qq', 'taobao', 'douyin'],
  ...['tel', 'mailto', 'sms', 'market'],
];

export const UriValidator = {
  /** Makes an address of what somebody has typed for one. Fails for what can't be any. */
  normalizeWebLink(text: string): Uri {
    const link = text.trim().replace(/^htps:\/\//i, 'https://');
    const uri = parseUri(link);
    if (!uri) throw new SyntaxError('The link is no address');
    if (WITH_SLASHES.test(link) || withoutSlashes.includes(uri.scheme)) return uri;
    const web = parseUri(link.startsWith('//') ? `https:${link}` : `https://${link}`);
    return web && looksLikeWebHost(web.host) ? web : uri;
  },
};

/**
 * The host is already decoded here, so an encoded space rules it out too.
 */
function looksLikeWebHost(host: string): boolean {
  return !/\s/.test(host) && (host === 'localhost' || host.includes('.'));
}
