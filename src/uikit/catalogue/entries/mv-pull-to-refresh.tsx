/*
 * Shows pull to refresh live and its indicators as still pictures. Rows wraps a scrolling list in
 * the host, and each case changes how a pull looks or ends. Frames calls a painter directly on a
 * row of canvases, one for each step of progress or rotation, so that single moments can be
 * compared without pulling.
 */
import { useEffect, useRef } from 'react';
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvArcRefreshIndicatorPainter } from '@/uikit/pull-to-refresh/mv-arc-refresh-indicator-painter';
import { MvGooeyIndicatorPainter } from '@/uikit/pull-to-refresh/mv-gooey-indicator-painter';
import { MvPullToRefreshHost, type MvPullToRefreshProps } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import {
  mvRefreshIndicatorAppearance,
  type RefreshIndicatorPainter,
} from '@/uikit/pull-to-refresh/refresh-indicator-painter';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvPullToRefresh',
  // The failing case makes its rejected promise inside onRefresh, so nothing is rejected before a
  // refresh really starts.
  sections: () => [
    {
      title: 'pull',
      cases: {
        arc: <Rows />,
        gooey: <Rows style="gooey" />,
        'beneath a header, the content stays': <Rows indicatorTop={40} translateChild={false} />,
        'a refresh that fails': (
          <Rows onRefresh={() => Promise.reject(new Error('Nothing new can be had'))} />
        ),
      },
    },
    {
      title: 'painters',
      cases: {
        'arc, on its way out': (
          <Frames painter={MvArcRefreshIndicatorPainter} progress={[0.2, 0.4, 0.7, 1]} />
        ),
        'arc, a turn': <Frames painter={MvArcRefreshIndicatorPainter} rotation={[0, 0.25, 0.5, 0.75]} />,
        'gooey, on its way out': <Frames painter={MvGooeyIndicatorPainter} progress={[0.2, 0.4, 0.7, 1]} />,
        'gooey, a turn': <Frames painter={MvGooeyIndicatorPainter} rotation={[0, 0.25, 0.5, 0.75]} />,
      },
    },
  ],
};

/**
 * The default refresh waits and succeeds; props come after it, so a case can replace it. Twelve
 * rows have at least 24 of padding each, 288 in all, which overflows the 160 high box and makes
 * the list scroll.
 */
function Rows(props: Partial<MvPullToRefreshProps>) {
  return (
    <div style={{ height: 160, background: 'var(--mv-color-surface-variant)' }}>
      <MvPullToRefreshHost onRefresh={() => sleep(1500)} {...props}>
        <MvScrollView>
          {Array.from({ length: 12 }, (_, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change.
            <div key={at} style={{ padding: 12 }}>
              {pick(`第 ${at + 1} 行`, `Row ${at + 1}`)}
            </div>
          ))}
        </MvScrollView>
      </MvPullToRefreshHost>
    </div>
  );
}

/**
 * Edge of a picture in CSS pixels; the canvas bitmap is this times devicePixelRatio, so 120 at a
 * ratio of 2.
 */
const EDGE = 60;

/** Single pictures, twice as large as a list shows them. */
function Frames({
  painter,
  progress = [1, 1, 1, 1],
  rotation = [0, 0, 0, 0],
}: {
  painter: RefreshIndicatorPainter;
  /**
   * Its length sets the number of canvases. The default of four full steps matches the four turns
   * passed as rotation.
   */
  progress?: readonly number[];
  rotation?: readonly number[];
}) {
  const row = useRef<HTMLDivElement>(null);
  // Without a dependency list this runs after every render, so new props are always painted. The
  // canvases come in document order, which makes at the index into progress and rotation alike.
  useEffect(() => {
    for (const [at, element] of [...(row.current?.querySelectorAll('canvas') ?? [])].entries()) {
      const canvas = element.getContext('2d') as CanvasRenderingContext2D;
      // Reset clears the picture and the transform; otherwise the scale below would multiply with
      // each run, 2 becoming 4.
      canvas.reset();
      // From here on the painter measures in CSS pixels, 0 to 60, whatever the density of the
      // screen.
      canvas.scale(devicePixelRatio, devicePixelRatio);
      painter.paint(canvas, EDGE, {
        progress: progress[at] ?? 1,
        rotation: rotation[at] ?? 0,
        appearance: mvRefreshIndicatorAppearance,
      });
    }
  });
  return (
    <div ref={row} style={{ display: 'flex', gap: 12 }}>
      {progress.map((_, at) => (
        <canvas
          // biome-ignore lint/suspicious/noArrayIndexKey: a picture is its place in the row.
          key={at}
          width={EDGE * devicePixelRatio}
          height={EDGE * devicePixelRatio}
          style={{ width: EDGE, height: EDGE }}
        />
      ))}
    </div>
  );
}
