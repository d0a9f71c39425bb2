import { orElse, type RecordOf, record, strictFlag, strictInt } from '../../../json/record';

/** Whether a premium number is offered for renewal, and how many days before it runs out. */
export const PrettyNoRenewConfig = record({
  prettyNoRenewNoticeSwitch: orElse(strictFlag, false),
  prettyNoRenewNoticeAdvanceDays: orElse(strictInt, 0),
});
export type PrettyNoRenewConfig = RecordOf<typeof PrettyNoRenewConfig>;
