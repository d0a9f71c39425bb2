/*
 * Draws the round picture that is tapped to add the photo with the card in hand. An example fills
 * the circle until the photo has an address to show, and a frame with a camera badge lies over it
 * until there is a photo. The dial around it is one SVG line, repeated and turned about the
 * centre.
 */
import { pick } from '@/core/l10n/pick';
import type { LocalFile } from '@/shared/files/local-file';
import { useFileAddress } from '@/shared/files/use-file-address';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvCornerLinePainter } from '@/uikit/paint/mv-corner-line-painter';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { CameraBadge } from '../documents/document-preview';
import styles from './circle-illustration.module.css';

/**
 * Sets the spacing too: 360 / 60 puts the ticks 6 degrees apart.
 */
const TICKS = 60;

export interface CircleIllustrationProps {
  readonly photo: LocalFile | null;
  readonly onTap: () => void;
}

/** The photo of somebody with their card, or how it should look, within a dial. */
export function CircleIllustration({ photo, onTap }: CircleIllustrationProps) {
  // Can be missing although there is a photo; the example then still shows, but without the frame,
  // which goes by the photo itself.
  const address = useFileAddress(photo);
  return (
    <MvTapSurface
      className={styles.illustration}
      aria-label={pick('点击上传手持身份证(人像面)', 'Click to upload handheld ID')}
      onTap={onTap}
    >
      <Dial />
      <div className={styles.circle}>
        <img
          className={address ? styles.photo : styles.example}
          src={address ?? AppLocalImageEnum.mineCertificationFrontView}
          alt=""
        />
      </div>
      {!photo && (
        <div className={styles.sight}>
          <MvCornerLinePainter color="#ff4fdb" strokeWidth={2} lineLength={12} radius={6} />
          <CameraBadge />
        </div>
      )}
    </MvTapSurface>
  );
}

/** Drawn in the design's own units: 210 wide, with ticks of 5. */
function Dial() {
  // The viewBox has 0 0 in its middle, so rotate needs no centre of its own. Tick 0 stands at the
  // top; tick 15 is turned by 15 * 360 / 60 = 90 degrees and stands at the right.
  return (
    <svg className={styles.dial} viewBox="-105 -105 210 210" aria-hidden="true">
      {Array.from({ length: TICKS }, (_, at) => (
        <line
          // biome-ignore lint/suspicious/noArrayIndexKey: a tick is its place.
          key={at}
          y1={-104}
          y2={-100}
          transform={`rotate(${(at * 360) / TICKS})`}
        />
      ))}
    </svg>
  );
}
