import { useMemo } from 'react';
import { useContainer } from '@/core/state/react-binding';
import { localFile } from '@/shared/files/local-file';
import { useFileAddress } from '@/shared/files/use-file-address';
import type { LocalImage } from './outgoing-content';

/** An address for a picture that is still on this device alone. */
export function useLocalPicture(image: LocalImage | null | undefined): string | null {
  const container = useContainer();
  const path = image?.path;
  const file = useMemo(
    () => (path ? localFile(container, { name: path, mime: null, path }) : null),
    [container, path],
  );
  return useFileAddress(file);
}
