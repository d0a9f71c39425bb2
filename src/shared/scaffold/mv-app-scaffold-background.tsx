/*
 * Chooses what lies between a page's colour and its content. A mode leads to nothing, to a layer
 * of its own, to a picture, or to soft spots looked up in a table. The table's spots share one
 * width and angle, so its entries give only colour, height and place.
 */
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { h } from '@/uikit/foundation/design-units';
import styles from './background-layer.module.css';
import { LiveFanClubRankTabBackground } from './live-fan-club-rank-tab-background';
import { MvAppScaffoldThreeColorsVariant1Layer } from './mv-app-scaffold-three-colors-variant1-layer';
import { MvAppScaffoldYellowPinkBackgroundLayer } from './mv-app-scaffold-yellow-pink-background-layer';
import { SoftBlob, type SoftBlobProps } from './soft-blob';

/** What is drawn between a page's colour and its content. */
export type MvAppScaffoldBackgroundMode =
  | 'pureGray'
  | 'twoColors'
  | 'threeColorsVariant1'
  | 'mineAnchorCenter'
  | 'clanChiefCenter'
  | 'mallCart'
  | 'mallOrder'
  | 'fanClubList'
  | 'fanClubRank'
  | 'fanAssistRank'
  | 'youthMode';

/**
 * Width and angle are left out because the drawing below sets them for all spots alike.
 */
type Spot = Omit<SoftBlobProps, 'width' | 'angle'>;

const corner = { height: 316.06, left: -30, top: -50 };
/**
 * Starts at -60 and is 364.47 high, so before turning it ends at 304.47; `above` starts at -150
 * and ends 90 higher.
 */
const beside = { height: 364.47, right: 20, top: -60 };
const above = { height: 364.47, right: -20, top: -150 };

/**
 * Partial, because the other modes have cases of their own. Colours must differ within a mode, as
 * they serve as keys. Eight digits include opacity: the final 99 is 153 of 255, or 0.6.
 */
const spots: Partial<Record<MvAppScaffoldBackgroundMode, readonly Spot[]>> = {
  mineAnchorCenter: [
    { color: '#fff4ec', ...corner },
    { color: '#feedff', ...above },
  ],
  clanChiefCenter: [
    { color: '#fbcfc2', ...corner },
    { color: '#ffdffc99', ...above },
    { color: '#fcffdcb3', height: 364.47, left: -10, top: -128 },
  ],
  mallCart: [
    { color: '#f9eced', ...corner },
    { color: '#f8edf5', ...beside },
  ],
  mallOrder: [
    { color: '#f8f3e1', ...corner },
    { color: '#f9edf1', ...beside },
  ],
  youthMode: [
    { color: '#ffe4ef', ...corner },
    { color: '#e6ecff', ...beside },
  ],
};

export interface MvAppScaffoldBackgroundProps {
  readonly mode: MvAppScaffoldBackgroundMode;
  /**
   * Matters to `threeColorsVariant1` alone; the other modes ignore it.
   */
  readonly layerBaseFill: boolean;
}

export function MvAppScaffoldBackground({ mode, layerBaseFill }: MvAppScaffoldBackgroundProps) {
  switch (mode) {
    case 'pureGray':
      // The page's own colour stays as it is.
      return null;
    case 'twoColors':
      return <MvAppScaffoldYellowPinkBackgroundLayer />;
    case 'threeColorsVariant1':
      return <MvAppScaffoldThreeColorsVariant1Layer withBaseFill={layerBaseFill} />;
    case 'fanClubRank':
      return <LiveFanClubRankTabBackground />;
    case 'fanClubList':
      return <Picture source={AppLocalImageEnum.funBj} height={h(183)} />;
    case 'fanAssistRank':
      return <Picture source={AppLocalImageEnum.fanHelpBj} height="100%" />;
    // A mode with neither a case nor an entry in `spots` ends here as an empty layer, and the
    // compiler does not object.
    default:
      return (
        <div className={styles.layer}>
          {spots[mode]?.map((spot) => (
            <SoftBlob key={spot.color} width={194.12} angle={-14.19} {...spot} />
          ))}
        </div>
      );
  }
}

/**
 * The empty `alt` marks the picture as decoration, so screen readers pass over it.
 */
function Picture({ source, height }: { source: string; height: string }) {
  return (
    <div className={styles.layer}>
      <img className={styles.picture} src={source} alt="" style={{ height }} />
    </div>
  );
}
