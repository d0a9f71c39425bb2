import type { ReactNode } from 'react';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { h } from '@/uikit/foundation/design-units';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { cssLength, type Length } from '@/uikit/foundation/length';
import { mvSpace } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import panel from './dialog-panel.module.css';
import styles from './mv-dialog.module.css';
import { MvStyledDialog, type MvStyledDialogOptions } from './mv-styled-dialog';
import { openDialog } from './open-dialog';

const SIDES = ['top', 'right', 'bottom', 'left'] as const;
const ACTION_STYLE = { textStyle: { fontSize: 14, fontWeight: 600 }, padding: '0 6px' };

/** Called in place of closing the dialog: whoever takes this on closes it, with whatever value. */
export type MvDialogAction = (dialog: ScreenContext) => void;

export interface MvDialogProps {
  readonly title: string;
  readonly message?: string;
  /** Stands above the message. */
  readonly content?: ReactNode;
  readonly cancelText?: string;
  readonly confirmText?: string;
  /** Without it, the dialog ends with no value. */
  readonly onCancel?: MvDialogAction;
  /** Without it, the dialog ends with true. */
  readonly onConfirm?: MvDialogAction;
  readonly showCancel?: boolean;
  readonly showActions?: boolean;
  readonly actionHeight?: Length;
  /** Sides that aren't given, or are 0, keep their 12 pixels. */
  readonly contentPadding?: Partial<Record<(typeof SIDES)[number], Length>>;
}

export type MvDialogVariant = 'standard' | 'gradient' | 'mallGradient' | 'hint';

export interface MvDialogOptions extends Omit<MvDialogProps, 'title'>, MvStyledDialogOptions {
  readonly variant?: MvDialogVariant;
  /** Whether a tap beside the dialog closes it, with no value. */
  readonly barrierDismissible?: boolean;
}

/** The panel of a dialog: a title, whatever it says, and one or two buttons that share the width. */
export function MvDialog({
  title,
  message,
  content,
  cancelText = MvUikitTexts.cancel,
  confirmText = MvUikitTexts.confirm,
  onCancel = (dialog) => dialog.close(),
  onConfirm = (dialog) => dialog.close(true),
  showCancel = true,
  showActions = true,
  actionHeight = h(38),
  contentPadding = {},
}: MvDialogProps) {
  const dialog = useScreen();
  const padding = SIDES.map((side) => cssLength(contentPadding[side] || mvSpace.space12)).join(' ');
  const button = {
    size: 'medium',
    width: Number.POSITIVE_INFINITY,
    height: actionHeight,
    style: ACTION_STYLE,
  } as const;
  return (
    <div className={`${panel.panel} ${styles.panel}`} style={{ padding }}>
      <MvScrollView className={panel.body}>
        <div className={`${panel.title} ${styles.title}`} style={{ fontSize: 16 }}>
          {title}
        </div>
        {content}
        {message && (
          <div className={panel.message} style={{ fontSize: 13 }}>
            {message}
          </div>
        )}
      </MvScrollView>
      {showActions && (
        <div className={`${panel.actions} ${panel.shared} ${styles.actions}`}>
          {showCancel && (
            <MvButton {...button} variant="secondary" label={cancelText} onPressed={() => onCancel(dialog)} />
          )}
          <MvButton {...button} variant="primary" label={confirmText} onPressed={() => onConfirm(dialog)} />
        </div>
      )}
    </div>
  );
}

/** Ends when the dialog has closed: with true when confirmed, with nothing when cancelled or dismissed. */
MvDialog.show = function show<R = boolean>(
  screen: ScreenContext,
  title: string,
  { variant = 'standard', barrierDismissible = true, ...options }: MvDialogOptions = {},
): Promise<R | undefined> {
  const isStandard = variant === 'standard';
  return openDialog<R>(screen, {
    label: title,
    barrierDismissible,
    barrier: isStandard ? 'scrim' : 'blur',
    entrance: isStandard ? 'grow' : 'fade',
    children: isStandard ? (
      <MvDialog title={title} {...options} />
    ) : (
      <MvStyledDialog variant={variant} title={title} {...options} />
    ),
  });
};
