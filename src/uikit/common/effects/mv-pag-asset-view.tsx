import { useEffect, useRef } from 'react';
import { Log } from '@/core/log/log';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import type { Length } from '@/uikit/foundation/length';
import { type PagFile, type PagPlayerEvents, playPag } from './pag-player';

/** An asset by its name, a path or an address on the network, or the file itself. */
export type MvPagAssetSource = PagFile;

export interface MvPagAssetViewProps extends PagPlayerEvents {
  readonly source: MvPagAssetSource;
  readonly width: Length;
  readonly height: Length;
}

/** Plays an animation file once, as soon as it is shown. */
export function MvPagAssetView({ source, width, height, onEnd, onCancel }: MvPagAssetViewProps) {
  const view = useRef<HTMLDivElement>(null);
  const newest = useRef({ onEnd, onCancel });
  newest.current = { onEnd, onCancel };
  const file = source.type === 'network' ? { ...source, data: resolveImageUrl(source.data) } : source;

  useEffect(() => Log.d(playing(file)));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same file in a new source doesn't begin anew.
  useEffect(
    () =>
      playPag(view.current as HTMLElement, file, {
        onEnd: () => newest.current.onEnd(),
        onCancel: () => newest.current.onCancel(),
      }),
    [file.type, file.data],
  );

  return <div ref={view} style={{ position: 'relative', width, height }} />;
}

function playing({ type, data }: PagFile): string {
  switch (type) {
    case 'asset':
      return `[MvPagAssetView] play asset PAG asset=${data}`;
    case 'network':
      return `[MvPagAssetView] play network PAG url=${data}`;
    case 'bytes':
      return `[MvPagAssetView] play bytes PAG size=${data.length}`;
  }
}
