/*
 * Draws the round tick of a cart line, with wide padding around a small icon.
 */
import { MvSvgCheckbox } from '@/uikit/common/checkbox/mv-svg-checkbox';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';

export interface MallCartLineRadioProps {
  readonly checked: boolean;
  readonly label: string;
  /**
   * Undefined where a tick isn't possible, as for a line that can't be checked out while the cart
   * isn't being managed.
   */
  readonly onChanged: ((checked: boolean) => void) | undefined;
}

/** Easy to hit: what can be tapped reaches to the card's edges. */
export function MallCartLineRadio({ checked, label, onChanged }: MallCartLineRadioProps) {
  return (
    <MvSvgCheckbox
      value={checked}
      onChanged={onChanged}
      checkedIcon={MvSvgIcon.agreedTrueRed}
      size={18}
      padding="36px 12px"
      semanticLabel={label}
    />
  );
}
