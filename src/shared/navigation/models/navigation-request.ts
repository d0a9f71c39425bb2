import type { Uri } from '../protocol/uri';
import type { BusinessType } from './business-type';
import type { NavigationPayload } from './navigation-payload';

export type NavigationSource = 'banner' | 'deepLink' | 'share' | 'document';

/** Somebody wants to follow a link. */
export interface NavigationRequest {
  readonly uri: Uri;
  readonly source: NavigationSource;
  readonly context?: NavigationContext;
  readonly options?: NavigationOptions;
  readonly businessType?: BusinessType;
  /** Given to the page that opens. */
  readonly payload?: NavigationPayload;
}

/** What led to it, for whoever counts. */
export interface NavigationContext {
  readonly bannerId?: string | null;
  /** The words set up with the banner. */
  readonly relation?: string | null;
}

export interface NavigationOptions {
  /** A web page opens in the browser, not in the app. */
  readonly preferExternalBrowser?: boolean;
  /** The app's page takes the place of all that is open. */
  readonly replace?: boolean;
}
