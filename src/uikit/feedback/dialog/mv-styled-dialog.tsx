import type { CSSProperties, ReactNode } from 'react';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { h, r, w } from '@/uikit/foundation/design-units';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import type { Length } from '@/uikit/foundation/length';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import panel from './dialog-panel.module.css';
import type { MvDialogProps, MvDialogVariant } from './mv-dialog';
import styles from './mv-styled-dialog.module.css';

/** What the variants other than `standard` can be told about their looks. */
export interface MvStyledDialogOptions {
  readonly width?: Length;
  readonly actionHeight?: Length;
  readonly actionFontSize?: Length;
  readonly titleFontSize?: Length;
  readonly messageFontSize?: Length;
  readonly messageTextAlign?: CSSProperties['textAlign'];
  /** Fill of the confirm button; `mallGradient` has its own. */
  readonly confirmGradient?: string;

  // Two buttons: gradient and mallGradient.
  /** Stands in the message's place. */
  readonly messageBuilder?: MvDialogMessageBuilder;
  /** Without it the buttons share the width. */
  readonly actionWidth?: Length;
  /** A plain fill in place of the gradient. */
  readonly confirmBackgroundColor?: string;

  // One button: hint.
  readonly confirmColor?: string;
  readonly confirmTextColor?: string;
}

/** Both close the dialog: the first with no value, the second with a text. */
export type MvDialogMessageBuilder = (
  dismiss: () => void,
  dismissWithText: (text: string) => void,
) => ReactNode;

export const mvDialogGold = 'linear-gradient(90deg, #F9D098, #FFEACE 50%, #F8CF97)';
/** The colours begin and end outside the button, which shows the middle of the way. */
const MALL = 'linear-gradient(90deg, #FF5F8A -119%, #FF0C71 75%)';

interface MvStyledDialogProps extends MvDialogProps, MvStyledDialogOptions {
  readonly variant: Exclude<MvDialogVariant, 'standard'>;
}

export function MvStyledDialog({
  variant,
  title,
  message,
  messageBuilder,
  cancelText = MvUikitTexts.cancel,
  confirmText = MvUikitTexts.confirm,
  onCancel = (dialog) => dialog.close(),
  onConfirm = (dialog) => dialog.close(true),
  width = w(275),
  titleFontSize = 16,
  messageFontSize = 13,
  messageTextAlign,
  actionWidth,
  actionHeight = h(38),
  actionFontSize = 14,
  confirmGradient,
  confirmBackgroundColor,
  confirmColor,
  confirmTextColor = mvColor.textPrimary,
}: MvStyledDialogProps) {
  const dialog = useScreen();
  const isHint = variant === 'hint';
  const textStyle = { fontSize: actionFontSize, fontWeight: 600 };
  const style = { textStyle, padding: '0 6px' };
  const button = {
    size: 'small',
    width: actionWidth ?? Number.POSITIVE_INFINITY,
    height: actionHeight,
    style,
  } as const;
  const confirm = isHint
    ? {
        foregroundColor: confirmTextColor,
        backgroundColor: confirmColor,
        gradient: confirmGradient ?? mvDialogGold,
        style: confirmColor ? { ...style, radius: r(30) } : style,
      }
    : {
        // White words can't be read on gold.
        foregroundColor: confirmGradient === mvDialogGold ? mvColor.textPrimary : mvColor.onPrimary,
        backgroundColor: confirmBackgroundColor,
        gradient: variant === 'mallGradient' ? MALL : confirmGradient,
      };
  return (
    <div className={`${panel.panel} ${styles.panel}`} style={{ width }}>
      <MvScrollView className={panel.body}>
        <div
          className={`${panel.title} ${styles.title}`}
          style={{ fontSize: titleFontSize, fontWeight: isHint ? 700 : 600 }}
        >
          {title}
        </div>
        {messageBuilder && !isHint ? (
          messageBuilder(
            () => dialog.close(),
            (text) => dialog.close(text),
          )
        ) : (
          <div className={panel.message} style={{ fontSize: messageFontSize, textAlign: messageTextAlign }}>
            {message}
          </div>
        )}
      </MvScrollView>
      <div className={`${panel.actions} ${actionWidth === undefined ? panel.shared : ''} ${styles.actions}`}>
        {!isHint && (
          <MvButton
            {...button}
            variant="gray"
            label={cancelText}
            foregroundColor={mvColor.textPrimary}
            onPressed={() => onCancel(dialog)}
          />
        )}
        <MvButton {...button} {...confirm} label={confirmText} onPressed={() => onConfirm(dialog)} />
      </div>
    </div>
  );
}
