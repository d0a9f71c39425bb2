import type { AppUpdateInfo } from '@/core/network/api/app-update/app-update-info';

export type AppUpdateStatus =
  | 'idle'
  | 'checking'
  | 'upToDate'
  | 'optionalUpdate'
  | 'forceUpdate'
  | 'downloading'
  | 'downloadFailed'
  /** The package is there, and the system asks the user to install it. */
  | 'downloadCompleted';

export interface AppUpdateState {
  readonly status: AppUpdateStatus;
  /** What is installed. */
  readonly currentVersion: string;
  readonly currentBuildNumber: number;
  /** What could be. */
  readonly info: AppUpdateInfo | null;
  /** Of the download, from 0 to 1. */
  readonly progress: number;
  /** In words for the user. */
  readonly errorMessage: string | null;
  /** The network isn't there, or the user hasn't agreed to its use, so nobody was asked. */
  readonly isOnlineGateNotReady: boolean;
}

export const isForced = (info: AppUpdateInfo | null): boolean => info?.updateType === 2;

/** Nothing but the update may be shown. */
export function requiresForceGate({ info, status }: AppUpdateState): boolean {
  return isForced(info) && status !== 'upToDate';
}

/** A forced update of an earlier run still holds for the installed build. */
export function isStillForced(info: AppUpdateInfo | null, build: number): info is AppUpdateInfo {
  return info !== null && isForced(info) && build < info.minSupportedBuild;
}
