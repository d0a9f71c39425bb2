/** What the service says that a link of its own leads to. */
const serverTexts = {
  PRODUCT: 'product',
  LIVE_ROOM: 'liveRoom',
  USER_PROFILE: 'userProfile',
  DRAMA: 'drama',
  RICH_TEXT: 'richText',
  H5_PAGE: 'h5Page',
  EXTERNAL_URL: 'externalUrl',
  EXTERNAL_APP: 'externalApp',
  NONE: 'none',
} as const;

export type BusinessType = (typeof serverTexts)[keyof typeof serverTexts];

const types = new Map<unknown, BusinessType>(Object.entries(serverTexts));

export const BusinessTypeMapping = {
  /** Of the service's word, written exactly so; anything else is "none". */
  fromString: (text: string | null | undefined): BusinessType => types.get(text) ?? 'none',
};
