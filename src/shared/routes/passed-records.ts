/**
 * Records that travel beside a location and belong to a feature. The feature that has such a record names it here,
 * from its own files, so that the routes carry its type without knowing the feature:
 *
 *     declare module '@/shared/routes/passed-records' {
 *       interface PassedRecords { MallOrderSummary: MallOrderSummary }
 *     }
 *
 * Until then the record is `unknown`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: features fill it.
export interface PassedRecords {}

export type Passed<Name extends string> = PassedRecords extends Record<Name, infer R> ? R : unknown;
