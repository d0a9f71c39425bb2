/*
 * Turns a banner's picture into a navigation request in two steps. `toBannerAction` decides from
 * the business type whether the tap does nothing, opens a page of the app or opens a web page;
 * `toNavigationRequest` then reads the link and adds context, options and payload. A link that
 * can't be read is logged and ends in the same request as a banner that does nothing, so callers
 * get a request in either case.
 */
import { Log } from '@/core/log/log';
import { type BusinessType, BusinessTypeMapping } from '@/shared/navigation/models/business-type';
import type { NavigationPayload } from '@/shared/navigation/models/navigation-payload';
import type { NavigationRequest } from '@/shared/navigation/models/navigation-request';
import { parseUri, type Uri } from '@/shared/navigation/protocol/uri';
import { UriValidator } from '@/shared/navigation/protocol/uri-validator';
import { BannerExtra, type IndexImg } from './index-img';

interface Linked {
  /** May be empty: a product's banner may say no more than which product it means. */
  readonly link: string;
  readonly businessType: BusinessType;
  /** The number of what it leads to. */
  readonly relation: string | null;
  /**
   * As the service gave it; blanks are removed only when the payload is made.
   */
  readonly title: string | null;
  readonly extra: BannerExtra | null;
}

/** What a tap on a banner does: nothing, open a page of the app, or open a web page. */
export type BannerAction =
  | { readonly kind: 'none' }
  | ({ readonly kind: 'navigate'; readonly bannerId: string | null } & Linked)
  | ({ readonly kind: 'embed'; readonly preferExternalBrowser: boolean } & Linked);

/**
 * The value of `openMode` that asks for the browser outside the app.
 */
const IN_BROWSER = 3;
const webTypes: readonly BusinessType[] = ['h5Page', 'externalUrl', 'externalApp'];

export function toBannerAction(image: IndexImg): BannerAction {
  const businessType = BusinessTypeMapping.fromString(image.businessType);
  if (businessType === 'none') return { kind: 'none' };
  const linked: Linked = {
    link: image.link ?? '',
    businessType,
    relation: image.relation && /^[-+]?\d+$/.test(image.relation) ? image.relation : null,
    title: image.title,
    extra: image.navigationExtra,
  };
  // `bannerId` takes the relation as it came, even 'abc', while `linked.relation` is null unless
  // it is a whole number such as '123' or '-5'.
  if (!webTypes.includes(businessType)) return { kind: 'navigate', bannerId: image.relation, ...linked };
  const preferExternalBrowser =
    image.openMode === IN_BROWSER || image.navigationExtra?.preferExternalBrowser === true;
  return { kind: 'embed', preferExternalBrowser, ...linked };
}

/**
 * Parsed once when the module loads; the cast holds as long as this fixed address can be parsed.
 */
const nowhere = parseUri('mv://none') as Uri;

/** A link that can't be read leads nowhere, as if there were none. */
export function toNavigationRequest(action: BannerAction, bannerId: string | null): NavigationRequest {
  const nothing: NavigationRequest = {
    uri: nowhere,
    source: 'banner',
    businessType: 'none',
    context: { bannerId },
  };
  if (action.kind === 'none') return nothing;
  const uri = action.kind === 'embed' ? webAddress(action) : parseUri(action.link);
  // Null means unreadable. An empty link isn't: it gives an empty address, and the request keeps
  // its business type.
  if (!uri) {
    Log.w(`[Banner] the link can't be read: ${action.link}`);
    return nothing;
  }
  const payload = payloadOf(action);
  return {
    uri,
    source: 'banner',
    businessType: action.businessType,
    context: {
      bannerId: action.kind === 'embed' ? bannerId : action.bannerId,
      relation: action.relation,
    },
    options: { preferExternalBrowser: action.kind === 'embed' && action.preferExternalBrowser },
    ...(payload && { payload }),
  };
}

function webAddress({ link, extra }: Linked): Uri | null {
  // Without a link, a document of the banner's own is shown on a blank page; with neither, the
  // address is empty.
  if (!link.trim()) return parseUri(extra && BannerExtra.hasHtml(extra) ? 'about:blank' : '');
  try {
    return UriValidator.normalizeWebLink(link);
  } catch {
    // Makes a link that throws look like one that `parseUri` can't read, so the caller has one
    // case to handle.
    return null;
  }
}

function payloadOf({ title: given, extra }: Linked): NavigationPayload | null {
  // `||` also turns a title that is empty after trimming into null.
  const title = given?.trim() || null;
  if (!title && !(extra && BannerExtra.hasHtml(extra))) return null;
  return { title, html: extra?.html ?? null, baseUrl: extra?.baseUrl ?? null };
}
