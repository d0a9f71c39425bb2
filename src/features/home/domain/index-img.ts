import { objectIn } from '@/core/json/json-codec';
import type { IndexImgDto } from '@/core/network/api/home/home-api';

/** A picture that the operators have set up: a banner, or one for the splash. */
export interface IndexImg extends IndexImgDto {
  readonly navigationExtra: BannerExtra | null;
}

export const IndexImg = {
  of: (dto: IndexImgDto): IndexImg => ({ ...dto, navigationExtra: parseBannerExtra(dto.extra) }),
};

/** What a link is told besides its address. */
export interface BannerExtra {
  /** A page in place of an address. */
  readonly html: string | null;
  readonly preferExternalBrowser: boolean | null;
  readonly baseUrl: string | null;
}

export const BannerExtra = {
  hasHtml: ({ html }: BannerExtra): boolean => Boolean(html?.trim()),
};

/** Null for what can't be read; so is a setting of another type than its own. */
export function parseBannerExtra(extra: string | null): BannerExtra | null {
  const json = objectIn(extra);
  if (!json) return null;
  const { html, preferExternalBrowser, baseUrl } = json;
  return {
    html: typeof html === 'string' ? html : null,
    preferExternalBrowser: typeof preferExternalBrowser === 'boolean' ? preferExternalBrowser : null,
    baseUrl: typeof baseUrl === 'string' ? baseUrl : null,
  };
}
