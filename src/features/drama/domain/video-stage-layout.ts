/**
 * Where the picture of an episode goes on its page: so that none of its edges runs through one of the controls that lie
 * over it, wherever that can be had. All numbers are logical pixels.
 */

export interface StagePage {
  readonly width: number;
  readonly height: number;
  readonly safeTop: number;
  readonly safeBottom: number;
}

export interface Stage {
  readonly left: number;
  readonly top: number;
  readonly width: number;
  readonly height: number;
}

/** The controls' own measures: whoever changes one there changes it here. */
export const controlMeasures = {
  margin: 16,
  topBar: 32,
  dramaInfo: 57,
  progress: 26,
  selectTile: 40,
  gap: 10,
} as const;

const UPRIGHT = 9 / 16;
/** An edge that lies on a control's border doesn't cut it. */
const BORDER = 0.5;
/** A lying picture hangs a little above the middle. */
const HANGING = 0.7;

type Span = readonly [start: number, end: number];

function anchorsOf({ height, safeTop, safeBottom }: StagePage) {
  const { margin, topBar, dramaInfo, progress, selectTile, gap } = controlMeasures;
  const selectTileBottom = height - safeBottom - margin;
  const selectTileTop = selectTileBottom - selectTile;
  const progressBottom = selectTileTop - gap;
  const progressTop = progressBottom - progress;
  const dramaInfoBottom = progressTop - gap;
  return {
    screenTop: 0,
    safeTop,
    appBarBottom: safeTop + margin + topBar,
    dramaInfoTop: dramaInfoBottom - dramaInfo,
    dramaInfoBottom,
    progressTop,
    progressBottom,
    selectTileTop,
    selectTileBottom,
    safeBottom: height - safeBottom,
    screenBottom: height,
  };
}

/** `aspectRatio`: width by height, as far as the film has said it. */
export function resolveVideoStage(aspectRatio: number | null, page: StagePage): Stage {
  const isKnown = aspectRatio !== null && Number.isFinite(aspectRatio) && aspectRatio > 0;
  const ratio = isKnown ? aspectRatio : UPRIGHT;
  const at = anchorsOf(page);
  const bands: readonly Span[] = [
    [at.safeTop, at.appBarBottom],
    [at.dramaInfoTop, at.dramaInfoBottom],
    [at.progressTop, at.progressBottom],
    [at.selectTileTop, at.selectTileBottom],
  ];
  const spans: readonly Span[] = [
    [at.screenTop, at.progressBottom],
    [at.safeTop, at.progressBottom],
    [at.safeTop, at.progressTop],
    [at.safeTop, at.dramaInfoBottom],
    [at.appBarBottom, at.dramaInfoBottom],
  ];

  const cuts = (edge: number) =>
    bands.some(([a, b]) => edge > Math.min(a, b) + BORDER && edge < Math.max(a, b) - BORDER);
  const isFree = (stage: Stage) => !cuts(stage.top) && !cuts(bottomOf(stage)) && isInside(stage, page);
  const ofHeight = (height: number, top: number): Stage => {
    const width = height * ratio;
    return { left: (page.width - width) / 2, top, width, height };
  };

  if (ratio < 1) {
    const upright = spans
      .filter(([start, end]) => end > start && ratio <= page.width / (end - start) + 0.0001)
      .map(([start, end]) => ofHeight(end - start, start))
      .find(isFree);
    if (upright) return upright;
  }

  const height = Math.min(page.height, page.width / ratio);
  const whole = ofHeight(height, ((page.height - height) * (ratio > 1 ? HANGING : 1)) / 2);
  if (!cuts(whole.top) && !cuts(bottomOf(whole))) return whole;

  const wayFrom = (stage: Stage) =>
    Math.abs(stage.top - whole.top) + Math.abs(bottomOf(stage) - bottomOf(whole));
  const moved = [
    ...[at.screenTop, at.safeTop, at.appBarBottom],
    ...[at.dramaInfoBottom, at.progressTop, at.progressBottom, at.safeBottom, at.screenBottom].map(
      (bottom) => bottom - height,
    ),
  ]
    .map((top) => ({ ...whole, top }))
    .filter(isFree)
    .sort((a, b) => wayFrom(a) - wayFrom(b));
  if (moved[0]) return moved[0];

  const shrunk = spans
    .filter(([start, end]) => end > start)
    .flatMap(([start, end]) => {
      const most = Math.min(end - start, page.width / ratio);
      return [start, end - most, (start + end - most) / 2].map((top) => ofHeight(most, top));
    })
    .filter(isFree)
    .sort((a, b) => areaOf(b) - areaOf(a) || wayFrom(a) - wayFrom(b));
  return shrunk[0] ?? whole;
}

/** `bottom`: the picture's lower edge; `safeBottom`: that of what can be used of the screen. */
export function meetsDramaInfo(bottom: number, safeBottom: number): boolean {
  const { margin, selectTile, gap, progress, dramaInfo } = controlMeasures;
  return bottom > safeBottom - margin - selectTile - progress - 2 * gap - dramaInfo;
}

const bottomOf = ({ top, height }: Stage) => top + height;
const areaOf = ({ width, height }: Stage) => width * height;

function isInside(stage: Stage, page: StagePage): boolean {
  const { left, top, width, height } = stage;
  const isOnPage =
    left >= -BORDER &&
    top >= -BORDER &&
    left + width <= page.width + BORDER &&
    bottomOf(stage) <= page.height + BORDER;
  return isOnPage && width > 0 && height > 0;
}
