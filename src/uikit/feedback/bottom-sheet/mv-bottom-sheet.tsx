import type { CSSProperties, ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import styles from './mv-bottom-sheet.module.css';
import { openSheet } from './open-sheet';

export interface MvBottomSheetProps {
  /** Names the sheet for a screen reader too, even where `showHeader` hides it. */
  readonly title?: string;
  /** Stands in the title's place. */
  readonly titleView?: ReactNode;
  /** Room around the title, beside that for a button. */
  readonly headerPadding?: CSSProperties['padding'];
  readonly showHeader?: boolean;
  readonly showDivider?: boolean;
  readonly showClose?: boolean;
  /** Takes the place of the close button. */
  readonly showBack?: boolean;
  /** Without it, back closes the sheet with no value. */
  readonly onBack?: () => void;
  /** As high as it may be, with the content filling what the header leaves. */
  readonly expand?: boolean;
  readonly roundedTop?: boolean;
  /** Bounds of its height, as fractions of the screen's. */
  readonly minHeightFactor?: number;
  readonly maxHeightFactor?: number;
  readonly children: ReactNode;
}

export interface MvBottomSheetOptions
  extends Omit<MvBottomSheetProps, 'showClose' | 'showBack' | 'onBack' | 'roundedTop' | 'children'> {
  /** It rises with the keyboard; otherwise the keyboard covers its foot. */
  readonly avoidKeyboard?: boolean;
  /** A list in it pulls the sheet down too, once it is at its top. */
  readonly contentPulls?: boolean;
}

/** The surface of a sheet: a header, if it has anything to say, and the content. */
export function MvBottomSheet({
  title,
  titleView,
  headerPadding,
  showHeader = true,
  showDivider = true,
  showClose = false,
  showBack = false,
  onBack,
  expand = false,
  roundedTop = true,
  minHeightFactor,
  maxHeightFactor,
  children,
}: MvBottomSheetProps) {
  const hasTitle = Boolean(title || titleView);
  const hasButton = showBack || showClose;
  return (
    <div
      className={`${styles.surface} ${roundedTop ? styles.rounded : ''} ${expand ? styles.expanded : ''}`}
      style={{ maxHeight: ofScreen(maxHeightFactor), minHeight: ofScreen(minHeightFactor, maxHeightFactor) }}
    >
      {showHeader && (hasTitle || hasButton) && (
        <div className={`${styles.header} ${hasButton ? styles.withButton : ''}`}>
          <div className={styles.centre} style={{ padding: headerPadding }}>
            {titleView ?? (
              <MvTypography
                text={title ?? ''}
                size="bodyLarge"
                style={{ fontWeight: 500 }}
                textAlign="center"
                ellipsis={{ maxLines: 1 }}
              />
            )}
          </div>
          {showBack ? <Back onBack={onBack} /> : showClose && <Close />}
        </div>
      )}
      {showHeader && showDivider && hasTitle && <div className={styles.divider} />}
      <MvScrollView className={styles.content}>{children}</MvScrollView>
    </div>
  );
}

function ofScreen(factor: number | undefined, most = 1): string | undefined {
  return factor === undefined
    ? undefined
    : `min(${Math.max(0, Math.min(factor, most, 1)) * 100}cqh, var(--mv-sheet-room, 100cqh))`;
}

/**
 * Slides a sheet up over the screen's page; it covers the whole frame, the tab bar too. A tap beside it, a pull
 * downwards or a press on back closes it with no value, its content with whatever it likes.
 */
MvBottomSheet.show = function show<R = unknown>(
  screen: ScreenContext,
  child: ReactNode,
  { avoidKeyboard = true, contentPulls, ...options }: MvBottomSheetOptions = {},
): Promise<R | undefined> {
  return openSheet<R>(screen, {
    label: options.title,
    avoidKeyboard,
    contentPulls,
    children: <MvBottomSheet {...options}>{child}</MvBottomSheet>,
  });
};

function Back({ onBack }: Pick<MvBottomSheetProps, 'onBack'>) {
  const screen = useScreen();
  return (
    <div className={styles.back}>
      <MvIconButton
        icon={<LineGlyph path="M62 20 38 50 62 80" strokeWidth={12} />}
        tooltip={pick('返回', 'Back')}
        onPressed={onBack ?? (() => screen.close())}
      />
    </div>
  );
}

function Close() {
  const screen = useScreen();
  return (
    <div className={styles.close}>
      <MvIconButton icon={MvSvgIcon.close} tooltip={pick('关闭', 'Close')} onPressed={() => screen.close()} />
    </div>
  );
}
