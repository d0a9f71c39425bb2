import { isJsonObject, type JsonObject } from '@/core/json/json-object';

/**
 * Readers for what comes over the bridge. A reader answers the value in its type or throws a `ShapeError` that says
 * what was there instead, never with the value itself, which may be a secret.
 */
export type Shape<T> = (value: unknown) => T;

export class ShapeError extends Error {
  override readonly name = 'ShapeError';
}

/** For methods that answer nothing of interest. */
export const nothing: Shape<void> = () => {};

export const text: Shape<string> = (value) => (typeof value === 'string' ? value : differ('a text', value));

export const truth: Shape<boolean> = (value) =>
  typeof value === 'boolean' ? value : differ('a truth value', value);

export const number: Shape<number> = (value) =>
  typeof value === 'number' && Number.isFinite(value) ? value : differ('a number', value);

export function oneOf<T extends string>(...members: readonly T[]): Shape<T> {
  return (value) => members.find((member) => member === value) ?? differ(members.join(' or '), value);
}

export function orNull<T>(shape: Shape<T>): Shape<T | null> {
  return (value) => (value == null ? null : shape(value));
}

export function listOf<T>(shape: Shape<T>): Shape<T[]> {
  return (value) => (Array.isArray(value) ? value.map(shape) : differ('a list', value));
}

/** An object with these fields; others are left out. */
export function record<T extends object>(fields: { readonly [K in keyof T]: Shape<T[K]> }): Shape<T> {
  return (value) => {
    const source = object(value);
    const read = Object.entries<Shape<unknown>>(fields).map(([name, shape]) => [name, shape(source[name])]);
    return Object.fromEntries(read) as T;
  };
}

/** An object whose keys are data. */
export function mapOf<T>(shape: Shape<T>): Shape<Record<string, T>> {
  return (value) =>
    Object.fromEntries(Object.entries(object(value)).map(([key, entry]) => [key, shape(entry)]));
}

const object: Shape<JsonObject> = (value) => (isJsonObject(value) ? value : differ('an object', value));

function differ(wanted: string, value: unknown): never {
  const found = value === null ? 'null' : Array.isArray(value) ? 'a list' : typeof value;
  throw new ShapeError(`${found} instead of ${wanted}`);
}
