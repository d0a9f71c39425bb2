type Said<T> = { readonly [Key in keyof T]?: NonNullable<T[Key]> };

/** Only the fields that say something, to lay over what is known already. */
export function said<T extends object>(fields: T): Said<T> {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null)) as Said<T>;
}
