/** The frame of every picture that the app shows: its size, its shape, and what stands there until it has come. */
import { type CSSProperties, type ReactNode, type SyntheticEvent, useContext, useState } from 'react';
import { EntryContext } from '@/router/use-screen';
import type { Length } from '@/uikit/foundation/length';
import { mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { isScrolling } from '@/uikit/gestures/is-scrolling';
import { MvImagePreview } from '../image-preview/mv-image-preview';
import type { MvImagePreviewItem } from '../image-preview/mv-image-preview-item';
import type { BoxFit } from './box-fit';
import styles from './mv-image.module.css';
import { MvImageErrorGlyph } from './mv-image-glyphs';
import { TryAgainOnline } from './try-again-online';

type Alignment = 'center' | 'top' | 'bottom' | 'left' | 'right' | `${'top' | 'bottom'} ${'left' | 'right'}`;

export interface MvImageFrame {
  readonly width?: Length | undefined;
  readonly height?: Length | undefined;
  readonly fit?: BoxFit | undefined;
  readonly alignment?: Alignment | undefined;
  readonly borderRadius?: Length | undefined;
  /** Wins over `borderRadius`. */
  readonly circle?: boolean | undefined;
  /** Lies beneath the picture while it loads. */
  readonly placeholder?: ReactNode;
  /** Stands in the place of a picture that can't be shown. */
  readonly errorView?: ReactNode;
  /** Another address leaves the old picture until the new one is there. */
  readonly gapless?: boolean | undefined;
  /** Fetched although it is out of sight: for lists that draw only what will soon be seen. */
  readonly ahead?: boolean | undefined;
}

export interface MvImagePreviewing {
  /** A tap opens the gallery. */
  readonly enablePreview?: boolean | undefined;
  readonly previewImages?: readonly MvImagePreviewItem[] | undefined;
  readonly previewInitialIndex?: number | undefined;
}

export interface MvImageProps extends MvImageFrame, MvImagePreviewing {
  /** The picture's address. */
  readonly image?: string | undefined;
  /** Ready content in place of a picture. */
  readonly children?: ReactNode;
}

export function MvImage({
  image,
  children,
  width,
  height,
  borderRadius,
  circle = false,
  enablePreview = false,
  previewImages = [],
  previewInitialIndex = 0,
  errorView = <ErrorBox />,
  ...picture
}: MvImageProps) {
  const [failed, setFailed] = useState<string | null>(null);
  // Whoever comes back to an address later has it tried again.
  if (failed !== null && failed !== image) setFailed(null);
  const screen = useContext(EntryContext)?.screen;
  const preview =
    screen && enablePreview && previewImages.length > 0
      ? MvImagePreview.opener(() =>
          MvImagePreview.show(screen, previewImages, { initialIndex: previewInitialIndex }),
        )
      : {};
  return (
    <div
      {...preview}
      className={circle ? `${styles.frame} ${styles.circle}` : styles.frame}
      style={{ width, height, borderRadius: circle ? undefined : borderRadius }}
    >
      {children ??
        (image && image !== failed ? (
          <Picture
            image={image}
            isSized={[width !== undefined, height !== undefined]}
            onError={() => setFailed(image)}
            {...picture}
          />
        ) : (
          <>
            {errorView}
            {failed !== null && <TryAgainOnline onOnline={() => setFailed(null)} />}
          </>
        ))}
    </div>
  );
}

interface PictureProps extends Pick<MvImageFrame, 'fit' | 'alignment' | 'placeholder' | 'gapless' | 'ahead'> {
  readonly image: string;
  /** Whether the frame has a width and a height of its own, or takes the picture's. */
  readonly isSized: readonly [width: boolean, height: boolean];
  readonly onError: () => void;
}

function Picture({
  image,
  isSized,
  fit = 'cover',
  alignment = 'center',
  placeholder,
  gapless,
  ahead,
  onError,
}: PictureProps) {
  return (
    <>
      <img
        key={gapless ? undefined : image}
        ref={showIfHere}
        className={styles.picture}
        style={fitting(fit, alignment, isSized)}
        alt=""
        loading={ahead ? 'eager' : 'lazy'}
        decoding="async"
        src={image}
        onLoad={showWhenDecoded}
        onError={onError}
      />
      {placeholder && <div className={styles.placeholder}>{placeholder}</div>}
    </>
  );
}

function showIfHere(picture: HTMLImageElement | null): void {
  if (picture?.complete && picture.naturalWidth > 0) picture.dataset.shown = '';
}

function showWhenDecoded({ currentTarget: picture }: SyntheticEvent<HTMLImageElement>): void {
  // In a list that runs nobody sees it fade in, and each fade would cost a layer of its own.
  if (isScrolling()) {
    picture.dataset.shown = 'at once';
    return;
  }
  const show = () => {
    picture.dataset.shown = '';
  };
  picture.decode().then(show, show);
}

/** Two of the fits have no word in style sheets: there the picture has the frame's length one way and its own the other. */
function fitting(
  fit: BoxFit,
  alignment: Alignment,
  [hasWidth, hasHeight]: PictureProps['isSized'],
): CSSProperties {
  const place = (start: string, end: string) =>
    alignment.includes(start) ? 'start' : alignment.includes(end) ? 'end' : 'center';
  return {
    width: hasWidth && fit !== 'fitHeight' ? '100%' : 'auto',
    height: hasHeight && fit !== 'fitWidth' ? '100%' : 'auto',
    maxWidth: fit === 'fitHeight' ? 'none' : undefined,
    justifySelf: place('left', 'right'),
    alignSelf: place('top', 'bottom'),
    objectFit: fit === 'scaleDown' ? 'scale-down' : fit === 'fitWidth' || fit === 'fitHeight' ? 'fill' : fit,
    objectPosition: alignment,
  };
}

function ErrorBox() {
  return (
    <div className={styles.error}>
      <MvImageErrorGlyph color={mvSemanticColors.placeholderForeground} />
    </div>
  );
}
