import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';

interface SelectMarkProps {
  readonly isSelected: boolean;
  /** Of the empty one. */
  readonly color?: string;
}

/** The round tick of what can be selected to be removed. What it stands on takes the tap. */
export function SelectMark({ isSelected, color = '#bfbfbf' }: SelectMarkProps) {
  return isSelected ? (
    <MvSvg icon={AppSvgIcon.check} size={w(20)} color="#ff2741" />
  ) : (
    <MvSvg icon={MvSvgIcon.agreedFalse} size={w(20)} color={color} />
  );
}
