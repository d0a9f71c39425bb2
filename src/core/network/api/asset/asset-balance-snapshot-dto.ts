import { id, type RecordOf, real, realOrNull, record, text, textOrNull } from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';

/** What somebody's account holds after a change that has just been made. */
export const AssetBalanceSnapshotDto = record({
  userId: id,
  accountTypeCode: text,
  assetCode: text,
  availableAmount: real,
  frozenAmount: real,
  totalAmount: real,
  /** All that ever came in, where the service says so. */
  totalIncome: realOrNull,
  transactionLogId: textOrNull,
  serverTime: parseBackendDateTime,
});
export type AssetBalanceSnapshotDto = RecordOf<typeof AssetBalanceSnapshotDto>;
