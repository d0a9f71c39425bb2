import { orElse, type RecordOf, record, strictFlag, strictInt, strictText } from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';

/** What the service knows of the newest version. It is kept on the device as it is read. */
export const AppUpdateInfo = record({
  hasUpdate: orElse(strictFlag, false),
  /** 2 when the app must not be used without it. */
  updateType: orElse(strictInt, 0),
  updateTarget: orElse(strictInt, 0),
  latestVersionName: orElse(strictText, ''),
  /** The build number of the new version. */
  latestVersionCode: orElse(strictInt, 0),
  minSupportedBuild: orElse(strictInt, 0),
  title: orElse(strictText, ''),
  /** What is new in it. */
  content: orElse(strictText, ''),
  /** A whole address, or a path on the CDN. */
  downloadUrl: strictText,
  storeUrl: strictText,
  fileSize: strictInt,
  /** The package's SHA-256 in hexadecimal digits. */
  fileHash: strictText,
  publishTime: parseBackendDateTime,
});
export type AppUpdateInfo = RecordOf<typeof AppUpdateInfo>;
