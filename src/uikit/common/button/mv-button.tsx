import { type ReactNode, useContext, useSyncExternalStore } from 'react';
import { EntryContext } from '@/router/use-screen';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { MvSpinner } from '../progress/mv-spinner';
import styles from './mv-button.module.css';
import { type MvButtonLook, mvButtonMetrics, resolveMvButtonStyle } from './mv-button-style';

export interface MvButtonProps extends MvButtonLook {
  /** Without it the button looks enabled and takes no taps. */
  readonly onPressed?: (() => void) | undefined;
  readonly label?: string | undefined;
  /** Stands in the label's place. */
  readonly children?: ReactNode;
  /** Stands before the label. */
  readonly icon?: ReactNode;
  /** Takes no taps, and turns an arc in the icon's place, though not behind a sheet or dialog that it has opened. */
  readonly loading?: boolean | undefined;
}

export function MvButton({ onPressed, label, children, icon, loading = false, ...look }: MvButtonProps) {
  const { size = 'medium', width, style, disabled } = look;
  const { textSize, spinnerSize } = mvButtonMetrics[size];
  const isTurning = useTurning(loading);
  const classes = [
    styles.button,
    width !== undefined && styles.fixed,
    isTurning && styles.loading,
    size === 'small' && styles.small,
  ];
  return (
    <div
      {...tapTarget({ onTap: onPressed ?? nothing, busy: loading, disabled: disabled || !onPressed })}
      className={classes.filter(Boolean).join(' ')}
      style={resolveMvButtonStyle(look)}
    >
      {isTurning && <MvSpinner size={spinnerSize} color="currentColor" sweep={0.675} />}
      {!isTurning && icon}
      {children ??
        (label !== undefined && (
          <MvTypography
            text={label}
            size={textSize}
            style={{ fontWeight: 600, ...style?.textStyle, color: 'inherit' }}
            ellipsis={{ maxLines: 1 }}
            textAlign="center"
          />
        ))}
    </div>
  );
}

/** Hears of what is opened and closed only while it loads. A button that belongs to no screen always turns. */
function useTurning(loading: boolean): boolean {
  const screen = useContext(EntryContext)?.screen;
  return useSyncExternalStore(
    loading && screen ? screen.navigator.subscribe : hearNothing,
    () => loading && (!screen || screen.isOnTop),
  );
}

const hearNothing = () => nothing;

function nothing() {}
