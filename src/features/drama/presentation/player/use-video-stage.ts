import { useMemo } from 'react';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { meetsDramaInfo, resolveVideoStage, type Stage } from '../../domain/video-stage-layout';

/** Where the picture goes on this screen. */
export function useVideoStage(aspectRatio: number | null): Stage {
  const width = useScreenMetrics((screen) => screen.width);
  const height = useScreenMetrics((screen) => screen.height);
  const safeTop = useScreenMetrics((screen) => screen.safeTop);
  const safeBottom = useScreenMetrics((screen) => screen.safeBottom);
  return useMemo(
    () => inWholePixels(resolveVideoStage(aspectRatio, { width, height, safeTop, safeBottom })),
    [aspectRatio, width, height, safeTop, safeBottom],
  );
}

/** Else what lies beneath the page shines through at its edges. */
function inWholePixels({ left, top, width, height }: Stage): Stage {
  const [x, y] = [Math.floor(left), Math.floor(top)];
  return { left: x, top: y, width: Math.ceil(left + width) - x, height: Math.ceil(top + height) - y };
}

/** Whether words at the picture's foot would stand behind the drama's own. */
export function useMeetsDramaInfo(aspectRatio: number | null): boolean {
  const { top, height } = useVideoStage(aspectRatio);
  const screenHeight = useScreenMetrics((screen) => screen.height);
  const safeBottom = useScreenMetrics((screen) => screen.safeBottom);
  return meetsDramaInfo(top + height, screenHeight - safeBottom);
}
