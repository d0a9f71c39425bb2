import { pick } from '@/core/l10n/pick';
import { MvDigitCells, type MvDigitCellsProps } from '@/uikit/form/digit-cells/mv-digit-cells';
import styles from './live-encrypt-pin-input.module.css';

/** A room's password, for whoever sets it and for whoever wants to come in. */
export function LiveEncryptPinInput(props: Pick<MvDigitCellsProps, 'value' | 'onChanged' | 'busy'>) {
  return (
    <div className={styles.cells}>
      <MvDigitCells {...props} length={4} label={pick('四位密码', '4-digit password')} canTypeOver />
    </div>
  );
}
