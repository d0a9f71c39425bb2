import { type ComponentType, useEffect, useState } from 'react';
import { fetchSurely } from '@/core/async/fetch-surely';

/**
 * A component whose code comes when it is first drawn, and which is there as soon as its code is. React's `lazy` keeps
 * such a component back for a third of a second, even when nothing has to be fetched any more.
 */
export function fetched<P extends object>(load: () => Promise<ComponentType<P>>): ComponentType<P> {
  let Part: ComponentType<P> | null = null;
  let coming: Promise<void> | null = null;
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each module, as with `lazy`.
  return function Fetched(props: P) {
    const [, setThere] = useState(Part !== null);
    coming ??= fetchSurely(load).then((part) => {
      Part = part;
    });
    useEffect(() => void coming?.then(() => setThere(true)), []);
    return Part && <Part {...props} />;
  };
}
