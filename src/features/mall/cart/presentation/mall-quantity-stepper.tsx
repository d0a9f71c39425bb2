/*
 * Gives the shared number input the fixed look it has in the mall. The fixed props come after the
 * spread, so a caller can't override them.
 */
import { pick } from '@/core/l10n/pick';
import { MvInputNumber, type MvInputNumberProps } from '@/uikit/common/stepper/mv-input-number';
import { mvColor, mvText } from '@/uikit/foundation/theme/mv-theme';

export type MallQuantityStepperProps = Pick<
  MvInputNumberProps,
  'value' | 'max' | 'min' | 'onChanged' | 'disabled'
>;

/** How many of something are bought. */
export function MallQuantityStepper(props: MallQuantityStepperProps) {
  return (
    <MvInputNumber
      {...props}
      semanticLabel={pick('数量', 'Quantity')}
      height={28}
      cellWidth={34}
      radius={8}
      backgroundColor={mvColor.fill}
      dividerColor={mvColor.surface}
      glyphSize={14}
      textStyle={STYLE}
    />
  );
}

/**
 * Kept outside the component so that renders pass the same object. It is read only at render time,
 * after the module has run.
 */
const STYLE = { ...mvText.bodySmall, color: mvColor.textPrimary };
