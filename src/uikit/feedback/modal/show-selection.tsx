import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvBottomSheet } from '../bottom-sheet/mv-bottom-sheet';
import styles from './show-selection.module.css';

export interface MvModalOption<T> {
  readonly label: string;
  readonly value: T;
}

/** Lets the user pick one of several in a sheet. Ends with its value, or with nothing. */
export function showSelection<T>(
  screen: ScreenContext,
  title: string,
  options: readonly MvModalOption<T>[],
): Promise<T | undefined> {
  return MvBottomSheet.show<T>(screen, <Options options={options} />, { title });
}

function Options({ options }: { options: readonly MvModalOption<unknown>[] }) {
  const sheet = useScreen();
  return options.map(({ label, value }, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the choices never change, and two may be called the same.
    <MvTapSurface key={at} className={styles.option} onTap={() => sheet.close(value)}>
      {label}
    </MvTapSurface>
  ));
}
