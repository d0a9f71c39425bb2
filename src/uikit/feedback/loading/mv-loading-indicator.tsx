import { MvSpinner, type MvSpinnerProps } from '@/uikit/common/progress/mv-spinner';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';

export interface MvLoadingIndicatorProps extends Pick<MvSpinnerProps, 'size'> {
  readonly color?: string | undefined;
}

/** The spinner of everything that loads. Its colour is the same in every theme. */
export function MvLoadingIndicator({ size, color = mvAccent }: MvLoadingIndicatorProps) {
  return <MvSpinner size={size} color={color} />;
}
