import { useEffect, useState } from 'react';
import { Log } from '@/core/log/log';
import type { LocalFile } from './local-file';

/** An address at which a picture or a film can be shown that is on this device alone. Null until it is there. */
export function useFileAddress(file: LocalFile | null): string | null {
  const [address, setAddress] = useState<string | null>(null);
  useEffect(() => {
    if (!file) return;
    let own: string | null = null;
    let isWanted = true;
    file.blob().then(
      (content) => {
        if (!isWanted) return;
        own = URL.createObjectURL(content);
        setAddress(own);
      },
      (error) => Log.w('A file of this device can’t be shown', error),
    );
    return () => {
      isWanted = false;
      if (own) URL.revokeObjectURL(own);
      setAddress(null);
    };
  }, [file]);
  return address;
}
