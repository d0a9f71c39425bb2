/**
 * What the design system needs of the app that uses it. The app sets it once, before it draws anything; everybody
 * reads it, components and plain code alike.
 */
import type { PagFile, PagPlayerEvents } from '../../common/effects/pag-player';
import type { MvUIKitTextKey } from '../i18n/mv-uikit-texts';

export interface MvUIKitConfig {
  /** Stands before relative image paths as it is, so it ends with a slash. */
  readonly imageBaseUrl: string;
  readonly imageResolver: (request: MvImageResolveRequest) => string;
  /** May put another text in place of a built-in one. */
  readonly textResolver: (key: MvUIKitTextKey) => string | null;
  readonly hostAdapter: MvUIKitHostAdapter;
}

export interface MvImageResolveRequest {
  readonly path: string;
  readonly baseUrl: string;
  readonly applyBaseUrl: boolean;
}

export interface MvUIKitHostAdapter {
  /** Prepares the system's own bars for a picture that fills the screen; `release` restores them. */
  enterImagePreviewSystemUi(): Promise<{ release(): void }>;
  /** Answers how to stop, or null where the host has no player for drawn animations. */
  playPag(view: HTMLElement, file: PagFile, events: PagPlayerEvents): Promise<(() => void) | null>;
}

let config: MvUIKitConfig = {
  imageBaseUrl: '',
  imageResolver: resolveAgainstBase,
  textResolver: () => null,
  hostAdapter: {
    enterImagePreviewSystemUi: async () => ({ release() {} }),
    playPag: async () => null,
  },
};

export function mvUIKitConfig(): MvUIKitConfig {
  return config;
}

export function configureMvUIKit(change: Partial<MvUIKitConfig>): void {
  config = { ...config, ...change };
}

/** The address of a server's picture; empty when there is none. */
export function resolveImageUrl(path: string, applyBaseUrl = true): string {
  return config.imageResolver({ path, baseUrl: config.imageBaseUrl, applyBaseUrl });
}

function resolveAgainstBase({ path, baseUrl, applyBaseUrl }: MvImageResolveRequest): string {
  const trimmed = path.trim();
  if (!trimmed || !applyBaseUrl || !baseUrl || isAbsolute(trimmed)) return trimmed;
  return baseUrl + trimmed.replace(/^\//, '');
}

function isAbsolute(address: string): boolean {
  return /^([a-z][a-z\d+.-]*:|\/\/)/i.test(address);
}
