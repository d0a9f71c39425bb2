type Methods = Record<string | symbol, ((...given: unknown[]) => unknown) | undefined>;

/**
 * Stands for an object whose code is fetched with the first call. All of its methods must be asynchronous: each waits
 * for the object and then calls it.
 */
export function whenCalled<T extends object>(fetch: () => Promise<object>): T {
  const call =
    (name: string | symbol) =>
    async (...given: unknown[]) =>
      ((await fetch()) as Methods)[name]?.(...given);
  // With a `then` it would pass for a promise, and who awaits it would wait for ever.
  return new Proxy({} as T, { get: (_, name) => (name === 'then' ? undefined : call(name)) });
}
