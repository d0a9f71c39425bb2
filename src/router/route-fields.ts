/** The parameters that a destination may have, in its path or its query. They come after the start, with the routes. */

/** How one parameter stands in a location. Reading gives null for a text that can't be it. */
export interface RouteField<T> {
  readonly from: 'path' | 'query';
  readonly name: string | null;
  /** Where links call it by several names: the first of these that can be read counts. */
  readonly readFrom?: readonly string[];
  readonly optional: boolean;
  /** An optional one that can't be read leads to the error page, instead of counting as absent. */
  readonly strict?: boolean;
  read(text: string): T | null;
  write(value: T): string;
}

const asText = { read: (text: string) => text, write: (value: string) => value };
const asInteger = {
  read: (text: string) => (/^\d{1,15}$/.test(text) ? Number(text) : null),
  write: (value: number) => String(value),
};

/** `:name` in the pattern. */
export const segment = (): RouteField<string> => ({ from: 'path', name: null, optional: false, ...asText });
export const segmentInteger = (): RouteField<number> => ({
  from: 'path',
  name: null,
  optional: false,
  ...asInteger,
});
export const segmentOneOf = <T extends string>(...values: T[]): RouteField<T> => ({
  from: 'path',
  name: null,
  optional: false,
  read: (text) => values.find((value) => value === text) ?? null,
  write: (value) => value,
});

/** Without it the location leads to the error page. */
export const needed = (name: string): RouteField<string> => ({
  from: 'query',
  name,
  optional: false,
  ...asText,
});
export const neededOneOf = <T extends string>(name: string, ...values: T[]): RouteField<T> => ({
  ...segmentOneOf(...values),
  from: 'query',
  name,
});

export const query = (name: string): OptionalField<string> => ({
  from: 'query',
  name,
  optional: true,
  ...asText,
});
export const queryInteger = (name: string): OptionalField<number> => ({
  from: 'query',
  name,
  optional: true,
  ...asInteger,
});
/** "true" or "false"; written only when true. */
export const queryFlag = (name: string): OptionalField<boolean> => ({
  from: 'query',
  name,
  optional: true,
  strict: true,
  read: (text) => (text === 'true' ? true : text === 'false' ? false : null),
  write: (value) => (value ? 'true' : ''),
});

export interface OptionalField<T> extends RouteField<T> {
  readonly optional: true;
}
