import { pick } from '@/core/l10n/pick';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { allowCharacters, type InputFormatter } from '@/uikit/form/input/input-formatters';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import styles from './settlement-form-input.module.css';

/** Numbers of accounts and companies, whatever stands between their parts. */
export const lettersAndDigits: readonly InputFormatter[] = [allowCharacters(/[A-Za-z0-9]/)];

export function SettlementFormLabel({ text, isOptional = false }: { text: string; isOptional?: boolean }) {
  return (
    <span className={styles.label}>
      <strong>{text}</strong>
      {isOptional && <small>{pick('(选填)', '(optional)')}</small>}
    </span>
  );
}

export interface SettlementFormInputProps {
  readonly controller: TextEditingController;
  readonly hint: string;
  readonly label?: string | undefined;
  readonly isOptional?: boolean;
  readonly inputFormatters?: readonly InputFormatter[] | undefined;
}

/** One line in a white box. It stays clear of the page's foot while it is written in. */
export function SettlementFormInput({
  controller,
  hint,
  label,
  isOptional = false,
  inputFormatters,
}: SettlementFormInputProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the field is in the component.
    <label className={styles.input} aria-label={label ?? hint}>
      {label && <SettlementFormLabel text={label} isOptional={isOptional} />}
      <AppEditableTextField
        controller={controller}
        hintText={hint}
        hintStyle={{ color: 'var(--mv-color-text-tertiary)' }}
        inputFormatters={inputFormatters}
        contentPadding="14px 16px"
        scrollInsets={86}
      />
    </label>
  );
}
