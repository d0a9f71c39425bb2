/*
 * Draws the bars and buttons around a cropper it knows only through its props. The buttons call
 * `rotate` and `crop`, and the outcome leaves through the screen: a finished crop closes it with
 * the file, the back button goes through the navigator. The cropping state stays with the caller,
 * so this page holds nothing but whether a crop is under way.
 */
import type { ReactNode } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { Log } from '@/core/log/log';
import { useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';
import { mvColor, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import type { LocalFile } from '../files/local-file';
import styles from './web-cropper-page.module.css';

export interface CropTexts {
  readonly rotateLeft: string;
  readonly rotateRight: string;
  readonly crop: string;
}

export interface WebCropperPageProps {
  readonly title: string;
  readonly texts: CropTexts;
  /** The picture and its frame, which fill the screen. */
  readonly cropper: ReactNode;
  /**
   * Runs when the user confirms. A null closes the page too, which `cropImage` can't tell from
   * going back; to keep the page open, it must throw.
   */
  readonly crop: () => Promise<LocalFile | null>;
  /** By a quarter, clockwise or back. */
  readonly rotate: (quarters: 1 | -1) => void;
}

/** The screen around a cropper. Closes with the cropped picture, or with nothing when the user goes back. */
export function WebCropperPage({ title, texts, cropper, crop, rotate }: WebCropperPageProps) {
  const screen = useScreen();
  useSystemBarStyle('lightContent');

  const [isBusy, confirm] = useOneAtATime(async () => {
    try {
      // Closing waits for the file, since it is the result that `pushPage` hands to the caller.
      screen.close(await crop());
    } catch (error) {
      // The page stays open after a failure, with the frame as it was, so the user can confirm
      // again or go back.
      Log.e('Crop failed', error);
    }
  });

  return (
    <div className={styles.page} data-mv-theme="light">
      {cropper}
      <header className={styles.bar}>
        <MvBackButton color={mvStateLayers.onInverse} onPressed={() => screen.navigator.back()} />
        <h1>{title}</h1>
        <span />
      </header>
      <footer className={styles.actions}>
        <RotateButton label={texts.rotateLeft} onPressed={() => rotate(-1)} isLeft />
        <MvIconButton
          icon={<LineGlyph path="M18 54 40 76 82 28" strokeWidth={10} />}
          tooltip={texts.crop}
          dimension={56}
          circular
          loading={isBusy}
          backgroundColor={mvColor.primary}
          iconColor={mvColor.onPrimary}
          onPressed={confirm}
        />
        <RotateButton label={texts.rotateRight} onPressed={() => rotate(1)} />
      </footer>
    </div>
  );
}

interface RotateButtonProps {
  readonly label: string;
  readonly isLeft?: boolean;
  readonly onPressed: () => void;
}

/**
 * Both directions share one glyph, whose arc is drawn for a turn to the right; `isLeft` adds the
 * mirroring class on a wrapper, so the button itself needs no variant. It changes only the look:
 * the direction comes from `onPressed`.
 */
function RotateButton({ label, isLeft = false, onPressed }: RotateButtonProps) {
  return (
    <span className={isLeft ? styles.mirrored : undefined}>
      <MvIconButton
        icon={<LineGlyph path="M84 50A34 34 0 1 1 72 24M74 6V26H54" strokeWidth={8} />}
        tooltip={label}
        iconColor={mvStateLayers.onInverse}
        dimension={52}
        onPressed={onPressed}
      />
    </span>
  );
}
