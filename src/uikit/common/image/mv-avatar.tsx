/*
 * Draws a picture in a circle or a rounded square and settles what a tap on it does: the caller's
 * `onTap` comes first, then the gallery where it is enabled, else nothing. The trimmed address
 * goes to `MvNetImage`, which shows the placeholder until the picture is there and the error view
 * when it is blank or fails. One flight tag goes both to the frame and to the gallery, so that the
 * two ends of the flight match.
 */
import { type CSSProperties, type ReactNode, useContext } from 'react';
import { pick } from '@/core/l10n/pick';
import { EntryContext } from '@/router/use-screen';
import { flightTag } from '@/uikit/flight/use-flight';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { MvImagePreview } from '../image-preview/mv-image-preview';
import styles from './mv-avatar.module.css';
import { MvNetImage } from './mv-net-image';
import { MvSvg } from './mv-svg';
import { MvSvgIcon } from './mv-svg-icon';

export type MvAvatarShape = 'circle' | 'roundedSquare';

export interface MvAvatarProps {
  /** Blank for somebody without a picture. */
  readonly url: string;
  readonly size: Length;
  readonly shape?: MvAvatarShape;
  readonly borderColor?: string;
  readonly borderWidth?: number;
  /** Of a rounded square. */
  readonly cornerRadius?: Length;
  readonly backgroundColor?: string;
  /** In place of the gallery. */
  readonly onTap?: () => void;
  readonly placeholder?: ReactNode;
  /** Shown when there is no picture, or when it fails. */
  readonly errorView?: ReactNode;
  /** A tap opens the picture in the gallery. */
  readonly enablePreview?: boolean;
  /** With it, the picture flies there. */
  readonly heroTagPrefix?: string;
}

/** The picture of a user, an anchor or a shop. */
export function MvAvatar({
  url,
  size,
  shape = 'circle',
  borderColor = mvColor.primary,
  borderWidth = 0,
  cornerRadius = 0,
  backgroundColor = mvColor.surfaceVariant,
  onTap,
  placeholder = <MvSvg icon={MvSvgIcon.defaultAvatar} size="100%" />,
  errorView = placeholder,
  enablePreview = false,
  heroTagPrefix,
}: MvAvatarProps) {
  // May be undefined outside a screen: the avatar is still drawn then, and just can't open the
  // gallery.
  const screen = useContext(EntryContext)?.screen;
  const picture = url.trim();
  const isCircle = shape === 'circle';
  // Inline styles win over classes, so a circle leaves the radius unset for its class to decide.
  const style: CSSProperties = {
    width: size,
    height: size,
    borderWidth,
    borderColor,
    borderRadius: isCircle ? undefined : cornerRadius,
    backgroundColor,
  };
  const canPreview = screen && enablePreview && picture !== '' && !onTap;
  // The suffix is the picture's index in a gallery of one: the prefix `user` gives `user-0`.
  // Without a preview there is no tag, and nothing flies.
  const heroTag = canPreview && heroTagPrefix !== undefined ? `${heroTagPrefix}-0` : undefined;
  const openGallery = () =>
    screen &&
    MvImagePreview.show(screen, [{ sourceType: 'network', url: picture }], {
      heroTags: heroTag === undefined ? undefined : [heroTag],
      heroTransitions: [
        { shape: isCircle ? 'circle' : 'roundedRectangle', borderRadius: cornerRadius, fit: 'cover' },
      ],
    });
  // The picture inside has an empty `alt`, so a tappable avatar needs this name. Without `onTap`
  // this is undefined, and spreading it adds nothing.
  const tapping = onTap && { 'aria-label': pick('头像', 'Avatar'), ...tapTarget({ onTap }) };
  return (
    <div
      {...(canPreview ? MvImagePreview.opener(openGallery) : tapping)}
      {...flightTag(heroTag)}
      className={isCircle ? `${styles.avatar} ${styles.circle}` : styles.avatar}
      style={style}
    >
      <MvNetImage url={picture} width="100%" height="100%" placeholder={placeholder} errorView={errorView} />
    </div>
  );
}
