/*
 * Draws an icon button with a back arrow, labelled in one of two languages. It doesn't navigate by
 * itself: what a tap does is up to the caller's `onPressed`, which reaches the button with the
 * other properties not used here.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton, type MvIconButtonProps } from '@/uikit/common/button/mv-icon-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { r } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { withOpacity } from '@/uikit/foundation/theme/with-opacity';

export interface MvBackButtonProps extends Pick<MvIconButtonProps, 'backgroundColor' | 'circular'> {
  readonly onPressed: () => void;
  /** Of the arrow, as is its opacity. */
  readonly color?: string;
  /**
   * Held between 0 and 1 before it reaches the colour, so 1.5 draws like 1.
   */
  readonly opacity?: number;
  /** The edge of its square. */
  readonly size?: number | string;
}

export function MvBackButton({
  color = mvColor.textPrimary,
  opacity = 1,
  size = 44,
  ...button
}: MvBackButtonProps) {
  return (
    <MvIconButton
      {...button}
      icon={
        <MvSvg
          icon={MvSvgIcon.back}
          size={r(16)}
          color={withOpacity(color, Math.max(0, Math.min(1, opacity)))}
        />
      }
      dimension={size}
      tooltip={pick('返回', 'Back')}
      semanticLabel={pick('返回', 'Back')}
    />
  );
}
