import { useEffect, useState } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { type GiftFilmFile, type GiftFilmRequest, giftFilmCacheProvider } from '../../data/gift-film-cache';

/**
 * The film on the device; undefined while it is being fetched, null when it can't be had. Whoever gets it releases it, when
 * nobody reads it any more.
 */
export function useFilmFile(request: GiftFilmRequest | null): GiftFilmFile | null | undefined {
  const cache = useHandle(giftFilmCacheProvider);
  const [file, setFile] = useState<GiftFilmFile | null>();
  const { url, format } = request ?? {};
  useEffect(() => {
    if (!url || !format) return;
    let isWanted = true;
    void cache.open({ url, format }).then((opened) => {
      if (isWanted) setFile(opened);
      else opened?.release();
    });
    return () => {
      isWanted = false;
    };
  }, [cache, url, format]);
  return file;
}
