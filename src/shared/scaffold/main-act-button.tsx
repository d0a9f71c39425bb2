import { MvButton, type MvButtonProps } from '@/uikit/common/button/mv-button';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';

export type MainActButtonProps = Pick<
  MvButtonProps,
  'label' | 'onPressed' | 'disabled' | 'loading' | 'height'
>;

/** What a page or a sheet is there for, from one side to the other. At the foot of a page it stands in a `MainActBar`. */
export const MainActButton = (act: MainActButtonProps) => (
  <MvButton size="large" width={Number.POSITIVE_INFINITY} gradient={mvAccentGradient} {...act} />
);
