/** Answered by `features/app-update/connections.ts`. */
import { AsyncValue } from '@/core/state/async-value';
import type { ScreenContext } from '@/router/screen-context';
import type { AppUpdateState } from '../start-up/app-update-state';
import { callsPort, statePort } from './port';

/** Looks for a newer version of the app. */
export interface AppUpdateChecks {
  checkOnStartup(): Promise<void>;
  checkOnResume(): Promise<void>;
  /** Whether the optional update that is out now has yet to be offered. Answers true once for each version. */
  consumeOptionalPromptIfNeeded(): Promise<boolean>;
}
export const appUpdateControllerProvider = statePort<AsyncValue<AppUpdateState>, AppUpdateChecks>(
  'appUpdateControllerProvider',
  AsyncValue.loading(),
);

/** Looks for a new version for a user who has asked, and tells them what has come of it. */
export const triggerManualAppUpdateCheckProvider = callsPort<(screen: ScreenContext) => Promise<void>>(
  'triggerManualAppUpdateCheckProvider',
);
