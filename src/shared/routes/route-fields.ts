import { neededOneOf, type OptionalField, query, type RouteField, segment } from '@/router/route-fields';

/** Identifiers have up to 19 digits, more than a number can hold, so they stay texts. */
const digits = (text: string) => text.trim().match(/^\d{1,19}$/)?.[0] ?? null;

export const segmentId = (): RouteField<string> => ({ ...segment(), read: digits });
export const queryId = (name: string): OptionalField<string> => ({ ...query(name), read: digits });

/** One of these words; any other counts as absent. */
export const queryOneOf = <T extends string>(name: string, ...words: T[]): OptionalField<T> => ({
  ...neededOneOf(name, ...words),
  optional: true,
});
