/**
 * A destination of the app with its parameters: builds its locations and reads them back. It knows no page, so that
 * whoever links to a destination doesn't load it.
 */
import { encodePart, type ParsedLocation, withQuery } from './location';
import type { RouteField } from './route-fields';

type ValueOf<F> = F extends RouteField<infer T> ? T : never;
type OptionalNames<F> = { [K in keyof F]: F[K] extends { readonly optional: true } ? K : never }[keyof F];
export type ParamsOf<F> = { [K in Exclude<keyof F, OptionalNames<F>>]: ValueOf<F[K]> } & {
  [K in OptionalNames<F>]?: ValueOf<F[K]> | undefined;
};

/** Where a push, go or replace leads: a location, and what travels beside it in memory only. */
export interface Destination<Result = unknown> {
  readonly location: string;
  readonly extra?: unknown;
  /** Never there: it only carries the type of what the page answers. */
  readonly answers?: Result;
}

/** `extra: beside<Order>()`: names a type without having a value of it. */
export const beside = <T>(): { readonly type?: T } => ({});

export interface TypedRoute<P, Extra = undefined, Result = void> {
  readonly pattern: string;
  /** The location of the destination with these parameters. */
  at(...params: Record<never, never> extends P ? [params?: P] : [params: P]): string;
  to(params: P, extra?: Extra): Destination<Result>;
  /** The parameters that a location carries; null when it isn't of this pattern, or one is missing or unreadable. */
  read(location: ParsedLocation): P | null;
}

// biome-ignore lint/suspicious/noExplicitAny: each field has a type of its own.
export function typedRoute<const F extends Record<string, RouteField<any>>, Extra = undefined, Result = void>(
  pattern: string,
  fields: F = {} as F,
  _types: { readonly extra?: { readonly type?: Extra }; readonly result?: { readonly type?: Result } } = {},
): TypedRoute<ParamsOf<F>, Extra, Result> {
  const parts = partsOf(pattern);
  const at = (params: Record<string, unknown> = {}): string => {
    const path = parts.map((part) => {
      if (!part.startsWith(':')) return part;
      const field = fields[part.slice(1)];
      return encodePart(field ? field.write(params[part.slice(1)]) : '');
    });
    const queryOf: Record<string, string | undefined> = {};
    for (const [key, field] of Object.entries(fields)) {
      if (field.from !== 'query' || field.name === null || params[key] === undefined) continue;
      const text = field.write(params[key]);
      if (text !== '' || !field.optional || typeof params[key] === 'string') queryOf[field.name] = text;
    }
    return withQuery(`/${path.join('/')}`, queryOf);
  };
  return {
    pattern,
    at: at as TypedRoute<ParamsOf<F>>['at'],
    to: (params, extra) => ({ location: at(params), extra }),
    read(location) {
      if (!matches(parts, location.segments)) return null;
      const params: Record<string, unknown> = {};
      for (const [key, field] of Object.entries(fields)) {
        const texts =
          field.from === 'path'
            ? [location.segments[parts.indexOf(`:${key}`)]]
            : (field.readFrom ?? [field.name ?? key]).map((name) => location.query.get(name));
        const given = texts.filter((text) => text !== undefined);
        const value = given.map((text) => field.read(text)).find((read) => read !== null);
        if (value !== undefined) params[key] = value;
        else if (!field.optional || (field.strict && given.length > 0)) return null;
      }
      return params as ParamsOf<F>;
    },
  };
}

export const partsOf = (pattern: string): readonly string[] => pattern.split('/').slice(1).filter(Boolean);

/** `:name` stands for one segment that isn't empty, a last `*` for one or more of any kind. */
export function matches(parts: readonly string[], segments: readonly string[]): boolean {
  const open = parts.at(-1) === '*';
  if (open ? segments.length < parts.length : segments.length !== parts.length) return false;
  return parts.every(
    (part, at) => part === '*' || (part.startsWith(':') ? segments[at] !== '' : part === segments[at]),
  );
}
