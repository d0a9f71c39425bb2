import { r, w } from '@/uikit/foundation/design-units';
import { themeTokens } from '@/uikit/foundation/theme/theme-tokens';

export interface MvChatRowGeometry {
  readonly avatarSize?: number;
  readonly avatarGap?: number;
  /** Between the row and the edge of the screen. */
  readonly horizontalPadding?: number;
}

/** The widest that a bubble may be: it leaves an avatar's room on the other side too. In design units. */
export function mvChatMessageMaxWidth({
  avatarSize = 40,
  avatarGap = 10,
  horizontalPadding = 10,
}: MvChatRowGeometry = {}): string {
  return w(themeTokens.scale.designWidth - 2 * (horizontalPadding + avatarSize + avatarGap));
}

/** A bubble points at its sender with its smallest corner. */
export function mvChatBubbleBorderRadius(isMine: boolean): string {
  return isMine ? `${r(10)} ${r(4)} ${r(10)} ${r(10)}` : `${r(4)} ${r(10)} ${r(10)} ${r(10)}`;
}
