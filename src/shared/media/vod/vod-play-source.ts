/** A film of the video host, with what is needed to play it. */
export interface VodPlaySource {
  readonly appId: number | null;
  readonly fileId: string;
  /** The right to play it; never logged whole. */
  readonly psign: string;
  /** Only "simple_aes" can be played. */
  readonly encryptType: string;
  readonly subtitles?: readonly VodSubtitleSource[];
  /** A bare address, which is refused: films come encrypted. */
  readonly url?: string;
}

export interface VodPreloadRequest {
  readonly source: VodPlaySource;
  readonly preferredResolution: number;
}

export type VodSubtitleMimeType = 'text/x-subrip' | 'text/vtt';

/** A file with the texts of a film, in one language. */
export interface VodSubtitleSource {
  readonly url: string;
  readonly name: string;
  readonly mimeType: VodSubtitleMimeType;
  readonly isDefault: boolean;
}

/** Null for one that can't be read or named. */
export function vodSubtitleSource(given: {
  readonly url: string | null;
  readonly name?: string | null | undefined;
  readonly language?: string | null | undefined;
  readonly mimeType?: string | null | undefined;
  readonly isDefault?: boolean;
}): VodSubtitleSource | null {
  const url = given.url?.trim() ?? '';
  const path = pathOf(url);
  const mimeType = mimeTypeOf(given.mimeType?.trim().toLowerCase() ?? '', path);
  const name = given.name?.trim() || given.language?.trim() || path.split('/').findLast(Boolean)?.trim();
  return url && mimeType && name ? { url, name, mimeType, isDefault: given.isDefault ?? false } : null;
}

const mimeTypes: Readonly<Record<VodSubtitleMimeType, readonly string[]>> = {
  'text/vtt': ['text/vtt', 'vtt', '.vtt', 'webvtt'],
  'text/x-subrip': ['text/x-subrip', 'application/x-subrip', 'srt', '.srt'],
};

function mimeTypeOf(text: string, path: string): VodSubtitleMimeType | null {
  const types = Object.keys(mimeTypes) as VodSubtitleMimeType[];
  const named = types.find((type) => mimeTypes[type].includes(text));
  if (named) return named;
  if (path.toLowerCase().endsWith('.vtt')) return 'text/vtt';
  return path.toLowerCase().endsWith('.srt') ? 'text/x-subrip' : null;
}

function pathOf(url: string): string {
  if (!URL.canParse(url, 'file:///')) return '';
  const { pathname } = new URL(url, 'file:///');
  try {
    return decodeURIComponent(pathname);
  } catch {
    return pathname;
  }
}

/** What is shown unless the user chooses otherwise. */
export const defaultSubtitles = (sources: readonly VodSubtitleSource[]): VodSubtitleSource | null =>
  sources.find(({ isDefault }) => isDefault) ?? sources[0] ?? null;
