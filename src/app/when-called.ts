/**
 * Stands for an object whose code is fetched with the first call. All of its methods must be asynchronous: each waits
 * for the object and then calls it.
 */
export function whenCalled<T extends object>(fetch: () => Promise<object>): T {
  return new Proxy({} as T, {
    get:
      (_, name) =>
      async (...given: unknown[]) => {
        const object = (await fetch()) as Record<string | symbol, (...given: unknown[]) => unknown>;
        return object[name]?.(...given);
      },
  });
}
