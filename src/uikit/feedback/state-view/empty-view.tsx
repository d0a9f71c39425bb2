import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvStateView, type MvStateViewSize } from './mv-state-view';

export interface EmptyViewProps {
  readonly message: string;
  /** The mascot with what is missing, where there is a picture of it. */
  readonly picture?: MvSvgIconSource;
  readonly size?: MvStateViewSize;
  readonly actionLabel?: string;
  readonly onAction?: () => void;
}

/** Where there is nothing yet, or nothing for a guest: the mascot, a sentence, and the way on if there is one. */
export function EmptyView({ picture = MvSvgIcon.emptyState, size = 'normal', ...words }: EmptyViewProps) {
  const glyph = <MvSvg icon={picture} size={w(size === 'compact' ? 96 : 140)} />;
  return <MvStateView {...words} state="empty" size={size} glyph={glyph} />;
}
