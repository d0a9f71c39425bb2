/*
 * Draws one button in two looks, an icon on a round background or the icon alone, and passes its
 * taps to the caller. It keeps no state: whether the panel is open comes in from outside and
 * decides the icon, the label and the default background.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import type { Length } from '@/uikit/foundation/length';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';

export interface MvChatEmojiButtonProps {
  readonly isPanelOpen: boolean;
  readonly onTap?: (() => void) | undefined;
  /** The icon alone, in place of one on a dark disc. */
  readonly plain?: boolean;
  readonly size?: Length;
  /**
   * Follows `size` when plain, so the icon fills its surface. On a disc it is 20 within 36 unless
   * told otherwise.
   */
  readonly iconSize?: Length;
  readonly iconColor?: string;
  /**
   * Used by the disc only. By default it is black at about 30% (4d), and 45% (73) while the panel
   * is open.
   */
  readonly backgroundColor?: string;
}

/** Opens the emojis, and brings the keyboard back. */
export function MvChatEmojiButton({
  isPanelOpen,
  onTap,
  plain = false,
  size = w(plain ? 26 : 36),
  iconSize = plain ? size : w(20),
  iconColor = plain ? '#333333' : '#ffffff',
  backgroundColor = isPanelOpen ? '#00000073' : '#0000004d',
}: MvChatEmojiButtonProps) {
  const label = isPanelOpen ? pick('键盘', 'Keyboard') : pick('表情', 'Emojis');
  const icon = isPanelOpen ? AppSvgIcon.icEmojiCircle : MvSvgIcon.expression;
  if (!plain)
    return (
      <MvIconButton
        icon={icon}
        circular
        dimension={size}
        style={{ iconSize }}
        iconColor={iconColor}
        backgroundColor={backgroundColor}
        semanticLabel={label}
        onPressed={onTap}
      />
    );
  // Without `onTap` the surface gets no label either.
  return (
    <MvTapSurface
      aria-label={onTap && label}
      onTap={onTap}
      style={{ display: 'grid', placeContent: 'center', width: size, height: size }}
    >
      <MvSvg icon={icon} size={iconSize} color={iconColor} />
    </MvTapSurface>
  );
}
