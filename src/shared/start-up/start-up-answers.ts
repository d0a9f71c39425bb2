/**
 * What the start asks of features. A feature answers with an override in `app/connections/`; until it does, there is
 * nothing to wait for.
 */
import { provide } from '@/core/state/provider';

const kept = { keep: 'app' } as const;

/** Fetches the phone number for the one-click login ahead of the login page. */
export interface OneClickLoginPrewarm {
  /** Fails when the number can't be had. */
  getOrPrefetch(): Promise<unknown>;
}
export const oneClickLoginPrewarmProvider = provide<OneClickLoginPrewarm>(
  'oneClickLoginPrewarmProvider',
  () => ({ getOrPrefetch: async () => null }),
  kept,
);

/** Looks for a newer version of the app. */
export interface AppUpdateChecks {
  checkOnStartup(): Promise<unknown>;
  checkOnResume(): Promise<unknown>;
  /** Whether the optional update that is out now has yet to be offered. Answers true once for each version. */
  consumeOptionalPromptIfNeeded(): boolean;
}
export const appUpdateChecksProvider = provide<AppUpdateChecks>(
  'appUpdateChecksProvider',
  () => ({
    checkOnStartup: async () => null,
    checkOnResume: async () => null,
    consumeOptionalPromptIfNeeded: () => false,
  }),
  kept,
);

/** An update that the user may install or not, in the service's words, which may be empty. */
export interface OptionalUpdate {
  readonly title: string;
  readonly content: string;
}
/** Null while there is none. */
export const optionalUpdateProvider = provide<OptionalUpdate | null>(
  'optionalUpdateProvider',
  () => null,
  kept,
);
