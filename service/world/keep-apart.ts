/** The same items, so that none is of the same kind as one of the `distance` before it, as long as there are others. */
export function keepApart<T>(items: readonly T[], distance: number, kindOf: (item: T) => string): T[] {
  const left = new Map<string, T[]>();
  for (const item of items) left.set(kindOf(item), [...(left.get(kindOf(item)) ?? []), item]);
  const recent: string[] = [];
  return items.map(() => {
    // The kind of which most are left, or they would stand together at the end.
    const kinds = [...left.keys()].sort((a, b) => (left.get(b)?.length ?? 0) - (left.get(a)?.length ?? 0));
    const kind = kinds.find((one) => !recent.includes(one)) ?? (kinds[0] as string);
    const waiting = left.get(kind) as T[];
    const next = waiting.shift() as T;
    if (waiting.length === 0) left.delete(kind);
    recent.push(kind);
    if (recent.length > distance) recent.shift();
    return next;
  });
}
